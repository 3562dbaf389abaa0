/*
 * Shows a dialog that names what the profile lacks and offers to open it. An attempt starts when
 * the screen is both ready and focused. It then passes several checks, from the cheap ones on the
 * user's record to the stored choice in `opcoes`, and any of them can end it silently. Only the
 * button for the profile leads on to another screen.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { umMomento } from '#/base/aosPoucos';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { relatarFalha } from '#/platform/relatarFalha';
import { Botao } from '#/ui/componentes/Botao';
import { ModalInformativo } from '#/ui/dialogos/ModalInformativo';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { mostrar, oQueEstaNaFrente } from '#/ui/sobreposicoes/sobreposicoes';
import { camposFaltantesDoPerfil } from './camposFaltantesDoPerfil';

/** From time to time reminds people of what their profile lacks. It waits until the screen is ready. */
export function useLembreteDoPerfil(telaPronta: boolean): void {
  const opcoes = useDoEscopo(OpcoesMostrarDialogoNovamenteRepository);
  const quem = useDoEscopo(UsuarioBloc);
  const naFrente = useIsFocused();
  // As an effect event it reads the current user when it runs, without making the effect below
  // depend on `quem` or `opcoes`.
  const lembrar = useEffectEvent(async () => {
    const { usuario } = quem.state;
    if (!usuario || usuario.usuarioAgencia || camposFaltantesDoPerfil(usuario).length === 0) return;
    // Remembered before the pause and compared after it. If something else has come to the front
    // by then, the attempt ends.
    const lugar = oQueEstaNaFrente();
    await umMomento();
    // Don't interrupt people who have opened something else meanwhile.
    if (typeof lugar === 'number' || lugar !== oQueEstaNaFrente()) return;
    // Asked last, so that the repository is consulted only when the reminder could really appear.
    // The dialog uses the user read at the start, not one changed during the waits.
    if (await opcoes.lembrarDoPerfil()) await exibirLembrete(camposFaltantesDoPerfil(usuario));
  });
  useEffect(() => {
    // Coming back to the screen changes `naFrente` and starts a new attempt, so `lembrarDoPerfil`
    // has to limit how often people see the dialog.
    if (!telaPronta || !naFrente) return;
    // An effect can't await the promise; without the `catch`, a failure would be an unhandled
    // rejection.
    lembrar().catch(relatarFalha);
  }, [telaPronta, naFrente]);
}

async function exibirLembrete(faltas: ReturnType<typeof camposFaltantesDoPerfil>): Promise<void> {
  const titulo = translate('finalizar_perfil_modal_titulo');
  // Waits until one of the two buttons closes the dialog. Only `fechar(true)` makes `ir` true; the
  // plain `fechar()` leaves people where they are.
  const ir = await mostrar<true>(
    (fechar) => (
      <ModalInformativo
        titulo={titulo}
        imagem="checklist"
        acoes={
          <View style={estilos.acoes}>
            <Botao onPress={() => fechar()}>{translate('fechar')}</Botao>
            <Botao mode="contained" onPress={() => fechar(true)}>
              {translate('ir_para_perfil')}
            </Botao>
          </View>
        }
      >
        <View style={estilos.textos}>
          <Text style={estilos.texto}>{translate('finalizar_perfil_modal_subtitulo')}</Text>
          <Text style={estilos.texto}>{translate('atualize_dados')}</Text>
          {faltas.map(({ campo, motivo }) => (
            <View key={campo}>
              <Text style={[estilos.texto, estilos.campo]}>{translate(campo)}</Text>
              <Text style={estilos.texto}>{translate(motivo)}</Text>
            </View>
          ))}
        </View>
      </ModalInformativo>
    ),
    { tipo: 'dialogo', rotulo: titulo, dispensavel: false },
  );
  if (ir) await abrirRota('/perfil');
}

/**
 * With `wrap-reverse`, the button for the profile moves above the other one when both don't fit in
 * a row.
 */
const estilos = StyleSheet.create({
  acoes: { flexDirection: 'row', flexWrap: 'wrap-reverse', justifyContent: 'center', gap: 16 },
  textos: { gap: 12, paddingTop: 16 },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 21, color: AppPalette.textoCinza, textAlign: 'center' },
  campo: { ...fonte(700), color: AppPalette.preto87 },
});
