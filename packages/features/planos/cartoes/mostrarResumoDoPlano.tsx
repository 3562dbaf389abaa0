/*
 * Draws a dialog with the title of a plan and some facts about it, and turns the button that
 * people press into the result of a promise. `mostrar` hands a closing function to the dialog, and
 * both buttons answer through it: one with the plan, the other with nothing. The constants below
 * the components are read when the dialog is drawn, after the module has loaded, so their place in
 * the file does no harm.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import { Botao } from '#/ui/componentes/Botao';
import { estilosDeTexto } from '#/ui/fontes';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';
import { type Fechar, mostrar } from '#/ui/sobreposicoes/sobreposicoes';

/** Shows the summary of a plan. Gives the plan if people want to see all of it. */
export const mostrarResumoDoPlano = (plano: Plano): Promise<Plano | undefined> =>
  mostrar<Plano>((fechar) => <ResumoDoPlanoDialog plano={plano} aoResponder={fechar} />, {
    tipo: 'dialogo',
    estilo: estilos.dialogo,
  });

interface ResumoDoPlanoProps {
  readonly plano: Plano;
  /**
   * Its argument becomes the result of `mostrarResumoDoPlano`; a call without one gives undefined.
   */
  readonly aoResponder: Fechar<Plano>;
}

const ResumoDoPlanoDialog = ({ plano, aoResponder }: ResumoDoPlanoProps) => (
  <View style={estilos.conteudo}>
    <Text role="heading" style={estilosDeTexto.titleLarge}>{`#${plano.id} - ${plano.titulo}`}</Text>
    <Linha icone="Favorecido" rotulo="favorecido" valor={plano.favorecido.nome} />
    <Linha icone="Tipo" rotulo="tipo_do_plano" valor={plano.tipoPlano.nome} />
    <Linha icone="Empresa" rotulo="empresa_cobrada" valor={plano.empresa.nome} />
    <Linha icone="Solicitante" rotulo="solicitante" valor={plano.solicitante.nome} />
    <View style={estilos.botoes}>
      <Botao onPress={() => aoResponder(plano)}>{translate('ver_plano').toUpperCase()}</Botao>
      <Botao onPress={() => aoResponder()}>{OK}</Botao>
    </View>
  </View>
);

const OK = 'OK';

interface LinhaProps {
  readonly icone: string;
  /**
   * A key, which `Linha` translates. `valor` is shown as it is, since it comes from the plan.
   */
  readonly rotulo: ChaveDeTraducao;
  readonly valor: string;
}

const Linha = ({ icone, rotulo, valor }: LinhaProps) => (
  <View style={estilos.linha}>
    <IconeTipoItem tipo={icone} />
    <View style={estilos.textos}>
      <Text style={estilos.rotulo}>{translate(rotulo)}</Text>
      <Text style={estilosDeTexto.bodyLarge}>{valor}</Text>
    </View>
  </View>
);

/**
 * `flex: 1` gives the texts the room that the icon leaves, so a long name wraps within the row.
 */
const estilos = StyleSheet.create({
  dialogo: { borderRadius: 12 },
  conteudo: { gap: 16 },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  textos: { flex: 1 },
  rotulo: { ...estilosDeTexto.bodyMedium, color: AppPalette.textoCinza },
  botoes: { flexDirection: 'row', justifyContent: 'flex-end', gap: 8 },
});
