/*
 * Puts one policy into words: a notice if it is still blocked, its title, and the lines that
 * `linhasDaPolitica` works out. Those lines are plain data; here each becomes a row, and a value
 * with a target becomes a link. Such a link opens either the dialog with the words found or the
 * plan that the policy refers to.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { traducaoSeHouver, translate } from '#/core/i18n/traducoes';
import { tipoDaPolitica } from '#/features/planos/dados/politicasDasReservas';
import { tituloDaPolitica } from '#/models/enumeracoes';
import type { Plano } from '#/models/planos';
import { type PoliticaAplicada, politicaBloqueadaSemDesbloqueio } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { exibirPalavrasNaoPermitidas } from './exibirPalavrasNaoPermitidas';
import { type Linha, linhasDaPolitica } from './linhasDaPolitica';

interface DetalhesDaPoliticaProps {
  readonly politica: PoliticaAplicada;
  /**
   * Supplies the currency for amounts that have none of their own.
   */
  readonly plano: Plano;
}

/** Says which policy it is, and how it was violated. */
export const DetalhesDaPolitica = ({ politica, plano }: DetalhesDaPoliticaProps) => (
  <View style={estilos.detalhes}>
    {politicaBloqueadaSemDesbloqueio(politica) && (
      <Text style={estilos.obrigatoria}>{translate('politica_cumprimento_obrigatorio')}</Text>
    )}
    <Text style={estilos.titulo}>{tituloDe(politica)}</Text>
    {linhasDaPolitica(politica, plano.moeda).map((linha, indice) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the lines of a policy come and go together.
      <LinhaDaPolitica key={indice} linha={linha} politica={politica} />
    ))}
  </View>
);

/**
 * Adds what the policy applies to in brackets: an item named 'Taxi' gives the title followed by "
 * (Taxi)". Without a name there are no brackets. A title without a translation shows its key
 * instead.
 */
function tituloDe(politica: PoliticaAplicada): string {
  const chave = tituloDaPolitica[tipoDaPolitica(politica)];
  const item = politica instanceof PoliticaDaReserva ? servicoDe(politica) : politica.tipoItemPlano?.nome;
  return (traducaoSeHouver(chave) ?? chave) + (item ? ` (${item})` : '');
}

/**
 * Translation keys are in lower case, so a type 'Hotel' is looked up as 'hotel' and shown as
 * 'Hotel' if there is no translation. The result is undefined when the booking has no planned
 * item, service or type.
 */
function servicoDe({ planejamento }: PoliticaDaReserva): string | undefined {
  const tipo = planejamento?.servico?.tipo;
  return tipo && (traducaoSeHouver(tipo.toLowerCase()) ?? tipo);
}

function LinhaDaPolitica({
  linha: { texto, valor, falha, abre },
  politica,
}: {
  readonly linha: Linha;
  readonly politica: PoliticaAplicada;
}) {
  const { primaria } = usePaleta();
  const abrir = () => {
    // Lines of booking policies have no `abre`, so a tap doesn't get here with one. The check
    // narrows the type, as the code below needs fields of a plan's policy.
    if (politica instanceof PoliticaDaReserva) return;
    // What isn't 'termos' is 'plano', because the link is drawn only when `abre` is set. `void`
    // marks that nobody waits for the navigation.
    if (abre === 'termos') exibirPalavrasNaoPermitidas(politica);
    else if (politica.planoReferencia) void abrirRota('/plano', { idPlano: politica.planoReferencia });
  };
  // A line without a value has no right-hand column. A link to a plan is in the error colour, a
  // link to the words in the primary one. The text is just 17 high, so `hitSlop` adds 14 on each
  // side, which makes 45 to tap on.
  return (
    <View style={estilos.linha}>
      <Text style={[estilos.texto, falha && estilos.falha]}>{texto}</Text>
      {valor !== undefined &&
        (abre ? (
          <Pressable role="button" hitSlop={14} onPress={abrir}>
            <Text
              style={[estilos.valor, estilos.atalho, abre === 'plano' ? estilos.falha : { color: primaria }]}
            >
              {valor}
            </Text>
          </Pressable>
        ) : (
          <Text style={[estilos.valor, falha && estilos.falha]}>{valor}</Text>
        ))}
    </View>
  );
}

const { erro, preto87 } = AppPalette;
const estilos = StyleSheet.create({
  detalhes: { gap: 8 },
  obrigatoria: {
    ...estilosDeTexto.bodyMedium,
    ...fonte(700),
    lineHeight: 17,
    color: erro,
    textAlign: 'center',
  },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: preto87 },
  linha: { flexDirection: 'row', gap: 12 },
  texto: { ...estilosDeTexto.bodyMedium, flex: 1, lineHeight: 17, color: preto87 },
  valor: { ...estilosDeTexto.bodyMedium, ...fonte(500), lineHeight: 17, color: preto87, textAlign: 'right' },
  atalho: { ...fonte(700), textDecorationLine: 'underline' },
  falha: { color: erro },
});
