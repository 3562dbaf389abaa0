import { type ReactNode, useRef, useState } from 'react';
import {
  Keyboard,
  KeyboardAvoidingView,
  ScrollView,
  StyleSheet,
  Text,
  type TextInput,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { estilosDeTexto } from '#/ui/fontes';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { CampoDeSenha } from '#/ui/formularios/CampoDeSenha';
import { AppPalette } from '#/ui/paleta';
import type { AlterarSenhaBloc } from './AlterarSenhaBloc';

const CAMPOS = [
  { nome: 'senhaAtual', rotulo: 'senha_atual', autoComplete: 'current-password' },
  { nome: 'novaSenha', rotulo: 'nova_senha', autoComplete: 'new-password' },
  { nome: 'contraSenha', rotulo: 'confirmar_senha', autoComplete: 'new-password' },
] as const;

interface FormularioDeSenhaProps {
  readonly state: AlterarSenhaBloc['state'];
  readonly enviar: AlterarSenhaBloc['enviar'];
  /** Above the fields. */
  readonly children: ReactNode;
}

export function FormularioDeSenha({ state, enviar, children }: FormularioDeSenhaProps) {
  const [enviado, definirEnviado] = useState(false);
  const campos = useRef<(TextInput | null)[]>([]);
  const { bottom } = useSafeAreaInsets();
  const salvando = state.caso === 'SalvandoSenha';

  const falhas = CAMPOS.map(({ nome }) => falhaDaSenha(nome, state[nome]));
  if (state.novaSenha !== state.contraSenha) falhas[2] ??= 'senhas_nao_conferem';

  const salvar = () => {
    definirEnviado(true);
    const errado = falhas.findIndex((falha) => falha !== undefined);
    if (errado >= 0) return campos.current[errado]?.focus();
    Keyboard.dismiss();
    enviar({ caso: 'SalvarSenhaEvent' });
  };

  return (
    <KeyboardAvoidingView behavior="padding" style={estilos.tela}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[estilos.conteudo, { paddingBottom: bottom + 48 }]}
      >
        <View style={estilos.cabecalho}>{children}</View>
        <View role="form" style={estilos.formulario}>
          {CAMPOS.map(({ nome, rotulo, autoComplete }, indice) => {
            const falha = falhas[indice];
            const ultimo = indice === CAMPOS.length - 1;
            return (
              <CampoDeSenha
                key={nome}
                ref={(campo: TextInput | null) => {
                  campos.current[indice] = campo;
                }}
                label={translate(rotulo)}
                value={state[nome]}
                onChangeText={(texto) =>
                  enviar({ caso: 'AlterarCamposSenhaEvent', senhas: { [nome]: texto } })
                }
                falha={falha && translate(falha)}
                enviado={enviado}
                editable={!salvando}
                autoComplete={autoComplete}
                returnKeyType={ultimo ? 'go' : 'next'}
                submitBehavior="submit"
                onSubmitEditing={ultimo ? salvar : () => campos.current[indice + 1]?.focus()}
              />
            );
          })}
          {state.mensagem && (
            <Text role="alert" aria-live="assertive" style={estilos.mensagem}>
              {translate(state.mensagem)}
            </Text>
          )}
          <BotaoDeEnvio rotulo={translate('confirmar')} ocupado={salvando} onPress={salvar} />
        </View>
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

/** How long the present password is was decided elsewhere, perhaps by other rules. */
function falhaDaSenha(campo: (typeof CAMPOS)[number]['nome'], senha: string): ChaveDeTraducao | undefined {
  if (senha === '') return 'campo_nao_informado';
  if (campo === 'senhaAtual') return undefined;
  if (senha.length < 6) return 'senha_minimo_caracteres';
  if (senha.length > 12) return 'senha_maximo_caracteres';
  return undefined;
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  conteudo: { width: '100%', maxWidth: 440, alignSelf: 'center', paddingHorizontal: 24, paddingTop: 32 },
  cabecalho: { alignItems: 'center', gap: 12, marginBottom: 24 },
  formulario: { gap: 12 },
  mensagem: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.textoErro, textAlign: 'center' },
});
