/*
 * Draws the part of the login screen that offers external services. It keeps no state of its own:
 * the buttons, the spinner and the retry button all follow from the state of the `LoginBloc`, and
 * taps go back to it as events. A tap on a service sends only its id; the bloc builds the address,
 * and the login page opens it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { SingleSignOn } from '#/models/licenciado';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette, usePaleta } from '#/ui/paleta';
import type { LoginBloc } from './LoginBloc';

/** Buttons for the external services through which a licensee's people can log in. */
export function ProvedoresSso({ bloc }: { readonly bloc: LoginBloc }) {
  const [{ caso, provedoresSso, mensagem }, enviar] = useEstado(bloc);
  const { primaria } = usePaleta();
  const espera = <IndicadorDeCarregamento cor={primaria} tamanho={24} />;
  // Here the spinner replaces the buttons. While another licensee is being selected, the state
  // still holds the services of the previous one, which must not be tapped. During a
  // synchronisation, the stored buttons stay usable and the spinner appears below them.
  if (caso === 'IniciarSingleSignOnEmProgresso' || caso === 'SelecionarLicenciadoEmProgresso') return espera;
  return (
    <View style={estilos.lista}>
      {provedoresSso.length > 0 && (
        <Text style={estilos.titulo}>{`${translate('ou')} ${translate('continuar_com')}`}</Text>
      )}
      {provedoresSso.map((provedor) => (
        <SingleSignOnButton
          key={provedor.id}
          provedor={provedor}
          aoTocar={() => enviar({ caso: 'IniciarSingleSignOnEvent', idSso: provedor.id })}
        />
      ))}
      {caso === 'SincronizarSingleSignOnEmProgresso' && espera}
      {mensagem === 'falha_inesperada_sso' && (
        // Let people try again: some have no password.
        <Botao mode="outlined" onPress={() => enviar({ caso: 'SincronizarSingleSignOnEvent' })}>
          {translate('tentar_novamente')}
        </Botao>
      )}
    </View>
  );
}

interface SingleSignOnButtonProps {
  readonly provedor: SingleSignOn;
  readonly aoTocar: () => void;
}

/** The button of one service. Google has its logo, the others have their names. */
function SingleSignOnButton({ provedor: { nome }, aoTocar }: SingleSignOnButtonProps) {
  // The whole name has to match, in upper or lower case: "google" gets the logo and the fixed
  // label, but "Google 2" is shown as a plain name.
  const ehGoogle = nome.toUpperCase() === 'GOOGLE';
  return (
    <Botao
      mode="outlined"
      onPress={aoTocar}
      labelStyle={estilos.nome}
      {...(ehGoogle && {
        textColor: AppPalette.preto87,
        icon: () => <IconeTipoItem tipo="google" tamanho={28} />,
        style: { borderColor: AppPalette.preto87 },
      })}
    >
      {ehGoogle ? 'Google' : nome}
    </Botao>
  );
}

const estilos = StyleSheet.create({
  lista: { gap: 10 },
  nome: { ...estilosDeTexto.bodyLarge, ...fonte(500) },
  titulo: { ...estilosDeTexto.bodyLarge, color: AppPalette.textoCinza, textAlign: 'center' },
});
