/*
 * Draws the first step of an audit: the plan's owner, the waiting items as cards, and a footer
 * with their total. It keeps no state of its own. Plan, items and the running decision come from
 * the bloc, and taps go back to it as events, which either lead to an item's page or approve
 * everything from here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { mostrarResumoDoPlano } from '#/features/planos/cartoes/mostrarResumoDoPlano';
import type { Plano } from '#/models/planos';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { Botao } from '#/ui/componentes/Botao';
import { Etapa } from '#/ui/dialogos/Etapas';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { DynamicListViewWidget } from '#/ui/listas/DynamicListViewWidget';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import type { ConferenciaItensBloc } from './ConferenciaItensBloc';
import { RecusaDaConferencia } from './RecusaDaConferencia';

/** All items of a plan that wait. The auditor can begin with the first, open any of them, or approve all together. */
export function ResumoDaConferenciaPage({ bloc }: { readonly bloc: ConferenciaItensBloc }) {
  // `decisao` may also belong to a single item. The button below compares it with 'conferirTodos',
  // so it shows progress for its own decision only.
  const [{ plano, itens, decisao }, enviar] = useEstado(bloc);
  if (!plano) return null;
  // Items can have different currencies, so the sum uses each amount in the plan's currency, which
  // is also the one it is formatted with. It covers the items in `itens`, not the whole plan.
  const total = itens.reduce((soma, { valor }) => soma + valor.naMoedaDoPlano, 0);
  return (
    <Etapa
      titulo={`${translate('conferencia_plano')} ${plano.titulo}`}
      acao={{
        rotulo: translate('iniciar_conferencia'),
        aoTocar: () => enviar({ caso: 'IniciarConferenciaEvent' }),
      }}
    >
      <DynamicListViewWidget
        emCartoes
        topo={<DonoDoPlano plano={plano} />}
        itens={itens}
        chave={({ id }) => String(id)}
        desenhar={(item) => (
          <ItemPlanoCard
            item={item}
            exibirQuantia
            aoTocar={({ id }) => enviar({ caso: 'ExibirItemDaConferenciaEvent', idItem: id })}
          />
        )}
        vazio={<View />}
      />
      <View style={estilos.rodape}>
        <RecusaDaConferencia bloc={bloc} />
        <View style={estilos.linha}>
          <View>
            <Text style={estilos.rotulo}>{translate('total')}</Text>
            <Text style={estilos.total}>{formatarValorComMoeda(total, plano.moeda)}</Text>
          </View>
          <Botao
            mode="outlined"
            loading={decisao === 'conferirTodos'}
            onPress={() => enviar({ caso: 'DecidirEvent', decisao: 'conferirTodos' })}
          >
            {translate('conferir_todos')}
          </Botao>
        </View>
      </View>
    </Etapa>
  );
}

/** The person whose plan it is, with a button that opens the plan. */
function DonoDoPlano({ plano }: { readonly plano: Plano }) {
  // Shows a short summary first and waits for its answer. The plan's route opens only if that is
  // truthy; otherwise people stay in the audit.
  const verPlano = async () => {
    if (await mostrarResumoDoPlano(plano)) void abrirRota('/plano', { idPlano: plano.id, plano });
  };
  return (
    <CardArredondado
      inicio={<AvatarUsuarioExpense usuario={plano.favorecido} raio={20} />}
      titulo={plano.favorecido.nome}
      subtitulo={`${translate('plano')} #${plano.id}`}
      aoTocar={verPlano}
    />
  );
}

const { preto12, preto87, textoCinza } = AppPalette;
/**
 * `flexWrap` lets the button move below the total when a long amount or large text leaves no room
 * beside it.
 */
const estilos = StyleSheet.create({
  rodape: { gap: 8, paddingHorizontal: 16, paddingVertical: 10, borderTopWidth: 1, borderColor: preto12 },
  linha: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
  },
  rotulo: { ...estilosDeTexto.bodyMedium, color: textoCinza },
  total: { ...estilosDeTexto.titleLarge, ...fonte(700), color: preto87 },
});
