/*
 * Shows one flight as a card: status, header, progress, booking code, times, traveller, company,
 * plan and price, with a button at the end for a flight under way. Values come partly from the
 * flight and partly from its order, and the rules for status and booking are those of
 * regrasDoPedido. The button asks for confirmation and then sends an event to
 * MarcacoesDaViagemBloc, which it takes from the scope instead of creating it. A failure comes
 * back as a state of that bloc and is shown as a message.
 */
import { StyleSheet, View } from 'react-native';
import { useAoMudar, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { CabecalhoDoServicoAereo } from '#/features/assistente_de_viagem/CabecalhoDoServicoAereo';
import { reservaPrincipal, statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import { precoDoPedido } from '#/features/viagens/pedido/textosDoPedido';
import { MarcacoesDaViagemBloc } from '#/features/viagens/voo/MarcacoesDaViagemBloc';
import { momentosDoVoo } from '#/features/viagens/voo/momentosDoVoo';
import { vooEmAndamento } from '#/features/viagens/voo/regrasDoVoo';
import { VooEmAndamentoWidget } from '#/features/viagens/voo/VooEmAndamentoWidget';
import type { Pedido } from '#/models/pedidos';
import type { ServicoAereo } from '#/models/segmentos';
import { Botao } from '#/ui/componentes/Botao';
import { Cartao } from '#/ui/componentes/Cartao';
import { Dado } from '#/ui/componentes/Dado';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { formatarDataHora, formatarDuracao } from '#/ui/formatadores';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { AppPalette } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';
import { useAgora } from '#/ui/useAgora';

/**
 * Both components below take the same pair: the flight has the times and the segment id, the order
 * has the rest.
 */
interface DetalhesDoVooProps {
  readonly pedido: Pedido;
  readonly voo: ServicoAereo;
}

/** The details of a flight that people need at the airport. */
export function DetalheDoServicoAereo({ pedido, voo }: DetalhesDoVooProps) {
  const { passageiros, empresa, idPlano } = pedido;
  const { dataInicio, dataFim } = voo;
  // The duration comes from these two moments and not from dataInicio and dataFim, since a flight
  // to the west may land on the clock before it leaves. If there are none, the row gets no value.
  // The text is cut to five characters, so that one like "02:35:00" would become "02:35".
  const momentos = momentosDoVoo(voo);
  // `useAgora` is called inside the markup but is still a hook, so the status chip can't be put
  // under a condition as it stands. The names of all passengers are joined, and a missing arrival
  // is passed on as undefined instead of being formatted.
  return (
    <Cartao style={estilos.ficha}>
      <View style={estilos.status}>
        <StatusChip status={statusDeExibicao(pedido, useAgora('minuto'))} />
      </View>
      <CabecalhoDoServicoAereo voo={voo} />
      <VooEmAndamentoWidget voo={voo} />
      <Dado
        icone="confirmation-number"
        rotulo="localizador"
        valor={reservaPrincipal(pedido)?.codigoDaReserva}
        copiavel
      />
      <Dado icone="flight-takeoff" rotulo="saida" valor={formatarDataHora(dataInicio)} />
      <Dado icone="flight-land" rotulo="chegada" valor={dataFim && formatarDataHora(dataFim)} />
      <Dado
        icone="schedule"
        rotulo="duracao"
        valor={momentos && formatarDuracao(momentos.chegada - momentos.saida).slice(0, 5)}
      />
      <Dado
        icone="person-outline"
        rotulo="viajante"
        valor={passageiros.map(({ nomeCompleto }) => nomeCompleto).join(', ')}
      />
      <Dado icone="business" rotulo="empresa" valor={empresa?.nome} />
      <Dado icone="list-alt" rotulo="plano" valor={idPlano ? `#${idPlano}` : undefined} />
      <Dado icone="payments" rotulo="total" valor={precoDoPedido(pedido)} />
      <ConcluirVooButton pedido={pedido} voo={voo} />
    </Cartao>
  );
}

/** Marks a flight as over, for people who have landed early. */
function ConcluirVooButton({ pedido, voo }: DetalhesDoVooProps) {
  const bloc = useDoEscopo(MarcacoesDaViagemBloc);
  // Has to stand above the early return, as a hook. It is therefore also in place while the button
  // is hidden.
  useAoMudar(bloc, ({ caso }) => {
    if (caso === 'FalhaAoConcluirVoo') exibirSnackBarFalha(translate('falha_inesperada'));
  });
  // With the time as an argument, the button can come and go while the card stays open.
  if (!vooEmAndamento(voo, useAgora('minuto'))) return null;
  const concluir = async () => {
    const sim = await mostrarDialogoDescricao({
      titulo: `${translate('concluir_voo')}?`,
      descricao: translate('confirmacao_concluir_voo'),
    });
    // Without a yes nothing is sent, and the flight stays as it is.
    if (!sim) return;
    // Nothing is awaited here: the outcome shows in the bloc's state, where the callback above
    // picks out the failure.
    bloc.enviar({ caso: 'ConcluirVooEvent', pedido, idSegmento: voo.id });
  };
  return <Botao onPress={() => void concluir()}>{translate('concluir_voo')}</Botao>;
}

const estilos = StyleSheet.create({
  ficha: { gap: 16, padding: 16, borderColor: AppPalette.preto12 },
  status: { position: 'absolute', top: 16, right: 16 },
});
