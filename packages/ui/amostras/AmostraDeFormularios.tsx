import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { CampoDeTexto } from '#/ui/componentes/CampoDeTexto';
import { icone } from '#/ui/componentes/icone';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { CampoDeSenha } from '#/ui/formularios/CampoDeSenha';
import { CampoValidado } from '#/ui/formularios/CampoValidado';
import { SelecaoPesquisavel } from '#/ui/formularios/SelecaoPesquisavel';

const PESSOAS = [
  'Ana Beatriz Cabral',
  'Bruno Abreu',
  'Carla Nascimento',
  'Davi Cabral de Albuquerque e Souza',
];

export const AmostraDeFormularios = () => (
  <View style={estilos.campos}>
    <SelecaoPesquisavel
      opcoes={PESSOAS}
      textoDe={(pessoa) => pessoa}
      rotulo="Autorizador"
      aoMudar={() => undefined}
      mensagemDeFalha="Escolha um autorizador da lista"
    />
    <CampoDeTexto label="Título" value="Visita à fábrica" />
    <CampoDeTexto label="Título" value="Só leitura" disabled />
    <CampoValidado label="Título" value="" enviado falha={translate('campo_nao_informado')} />
    <CampoDeSenha
      label="Senha"
      defaultValue="Senha1"
      autoComplete="current-password"
      enviado={false}
      falha={undefined}
    />
    <BotaoDeEnvio rotulo="Entrar" ocupado={false} onPress={() => undefined} />
    <BotaoDeEnvio rotulo="Entrar" ocupado onPress={() => undefined} />
    <View style={estilos.botoes}>
      <Botao icon={icone('attach-file')}>{translate('galeria')}</Botao>
      <Botao mode="contained" icon={icone('check')}>
        {translate('confirmar')}
      </Botao>
      <Botao mode="outlined">{translate('cancelar')}</Botao>
      <Botao mode="contained" disabled>
        {translate('salvar')}
      </Botao>
    </View>
  </View>
);

const estilos = StyleSheet.create({
  campos: { gap: 12 },
  botoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
