/*
 * Shows the descriptive fields of a plan as rows of two, followed by its cost centres and its
 * extra fields as titled lists. ParDeRotulos handles missing values: it closes the gap within a
 * pair and drops a row with neither value. The two kinds of list share Lista, which takes plain
 * strings, so names and shares are turned into text here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { RateioCentroDeCusto } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { ParDeRotulos } from './RotuloValor';

/** The people, the company and the purpose of a plan. */
export function DetalhesDoPlano({ plano }: { readonly plano: Plano }) {
  const { favorecido, centrosDeCusto, camposExtras } = plano;
  // A cost centre's rateio is a fraction of 1: 0.25 is written as (25.00%), and 1 adds no share.
  // Extra fields without a name are skipped with all their items, while an item without a name
  // keeps an empty line.
  return (
    <View style={estilos.detalhes}>
      <ParDeRotulos
        dados={[
          { rotulo: 'favorecido', valor: favorecido.nome },
          { rotulo: 'matricula', valor: favorecido.matricula },
        ]}
      />
      <ParDeRotulos
        dados={[
          { rotulo: 'tipo', valor: plano.tipoPlano.nome },
          { rotulo: 'solicitante', valor: plano.solicitante.nome },
        ]}
      />
      <ParDeRotulos
        dados={[
          { rotulo: 'empresa', valor: plano.empresa.nome },
          { rotulo: 'fornecedor', valor: plano.fornecedor },
        ]}
      />
      <ParDeRotulos
        dados={[
          { rotulo: 'descricao', valor: plano.descricao },
          { rotulo: 'atividade', valor: plano.atividade },
        ]}
      />
      <ParDeRotulos
        dados={[
          { rotulo: 'projeto', valor: plano.projeto },
          { rotulo: 'motivo', valor: plano.motivo },
        ]}
      />
      {centrosDeCusto.length > 0 && (
        <Lista
          titulo={`${translate(centrosDeCusto.length === 1 ? 'centro_de_custo' : 'centros_de_custo')}: `}
          itens={centrosDeCusto.map((centro) => `${centro.nome ?? ''} ${parteDe(centro)}`)}
        />
      )}
      {camposExtras.map(
        ({ id, nome, itens }) =>
          nome && <Lista key={id} titulo={nome} itens={itens.map((item) => item.nome ?? '')} />,
      )}
    </View>
  );
}

/** The share of a cost centre, such as "(50.00%)". Empty if it pays everything. */
const parteDe = ({ rateio }: RateioCentroDeCusto): string =>
  rateio === 1 ? '' : `(${(rateio * 100).toFixed(2)}%)`;

/**
 * The position works as a key because the lines hold no state. With no items, the title still
 * appears.
 */
const Lista = ({ titulo, itens }: { readonly titulo: string; readonly itens: readonly string[] }) => (
  <View>
    <Text style={estilos.titulo}>{titulo}</Text>
    {itens.map((item, indice) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: these lines have nothing else that tells them apart.
      <Text key={indice} style={estilos.item}>
        {item}
      </Text>
    ))}
  </View>
);

/**
 * The line height of 17 matches the one in RotuloValor, so lists and pairs have the same rhythm.
 */
const estilos = StyleSheet.create({
  detalhes: { gap: 8, paddingBottom: 12 },
  titulo: { ...estilosDeTexto.bodyMedium, ...fonte(700), lineHeight: 17, color: AppPalette.preto87 },
  item: { ...estilosDeTexto.bodyMedium, lineHeight: 17, paddingLeft: 12, color: AppPalette.textoCinza },
});
