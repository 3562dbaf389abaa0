/*
 * Offers the next steps for a payment or a repayment and shows how the last one went. A tap
 * doesn't call the back-end from here: it sends an event to the `PagamentosBloc` of the scope,
 * whose state comes back as `andamentos`, with one entry per payment or repayment. From that entry
 * the footer takes the progress indicator, the message after a failure and the photo for another
 * try. `acoesDe` picks the buttons by the kind of `acerto` and its status, and
 * `ComprovanteDoAcerto` adds the one for the receipt.
 */
import { StyleSheet, Text, View } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { useDoEscopo, useEstado } from '#/base/react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { chaveDoAcerto } from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import { nomeDoAcerto } from '#/features/conferencia_pagamentos/detalhes/nomeDoAcerto';
import { Pagamento } from '#/models/pagamentos';
import { RodapeDeAcoes } from '#/ui/cartoes/RodapeDeAcoes';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { exibirModal } from '#/ui/dialogos/exibirModal';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { usePaleta } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';
import { ComprovanteDoAcerto } from './ComprovanteDoAcerto';
import type { AcertoCardProps } from './PagamentoCard';
import { avisoDoAcerto, PagamentosBloc, textoDoAcerto } from './PagamentosBloc';

/** The buttons for a payment or a repayment. After a failure, they come with a message. */
export function AcoesDoAcerto({ plano, acerto }: AcertoCardProps) {
  const [{ andamentos }, enviar] = useEstado(useDoEscopo(PagamentosBloc));
  // The key is made from the whole `acerto` and not from its id, since a payment and a repayment
  // of one plan may have the same id. There is no entry if nothing has been started for it.
  const andamento = andamentos.get(chaveDoAcerto(acerto));
  const emCurso = andamento?.caso === 'emCurso';
  // Without a notice, `falha` stays `undefined`, and then neither the text nor the button for
  // another try appears.
  const aviso = avisoDoAcerto(andamento, acerto);
  const falha = aviso && textoDoAcerto(aviso, andamento);
  // The photo that couldn't be sent. It may exist only here, so people can try again with it.
  const comFoto =
    andamento && 'evento' in andamento && andamento.evento.caso === 'InserirComprovanteEvent'
      ? andamento.evento
      : undefined;
  useAnuncio(falha);
  const { primaria, erro } = usePaleta();
  /** What the card is about, since screen readers may read its buttons without it. */
  const de = `${nomeDoAcerto(acerto)}, ${plano.favorecido.nome}, #${plano.id}`;
  // While a request is running, the indicator takes the place of the actions and the receipt
  // button goes too, so a second tap can't start another one there. Trying again sends the old
  // event with its photo, but with the `acerto` of this render, which may be newer than the one
  // kept in the event.
  return (
    <RodapeDeAcoes
      aviso={
        falha && (
          <View style={estilos.aviso}>
            <Text role="alert" style={[estilos.falha, { color: erro }]}>
              {falha}
            </Text>
            {comFoto && (
              <Botao onPress={() => enviar({ ...comFoto, acerto })}>{translate('tentar_novamente')}</Botao>
            )}
          </View>
        )
      }
      inicio={!emCurso && <ComprovanteDoAcerto idPlano={plano.id} de={de} acerto={acerto} enviar={enviar} />}
    >
      {emCurso ? (
        <View style={estilos.emCurso}>
          <IndicadorDeCarregamento cor={primaria} tamanho={32} />
        </View>
      ) : (
        acoesDe({ plano, acerto }, enviar).map(({ rotulo, tipo, aoTocar }) => (
          <Botao
            key={rotulo}
            mode={tipo === 'principal' ? 'contained' : 'outlined'}
            {...(tipo === 'perigosa' && { textColor: erro, style: { borderColor: erro } })}
            labelStyle={estilos.rotulo}
            accessibilityLabel={`${translate(rotulo)}: ${de}`}
            onPress={aoTocar}
          >
            {translate(rotulo)}
          </Botao>
        ))
      )}
    </RodapeDeAcoes>
  );
}

interface Acao {
  /**
   * Also the React key of the button, so two actions in one list must not have the same label.
   */
  readonly rotulo: ChaveDeTraducao;
  readonly tipo: 'principal' | 'comum' | 'perigosa';
  readonly aoTocar: () => void;
}

/**
 * Runs anew on each render. The events therefore carry the `acerto` that the card is showing, and
 * the buttons follow its status as soon as that changes.
 */
function acoesDe({ plano, acerto }: AcertoCardProps, enviar: PagamentosBloc['enviar']): readonly Acao[] {
  const idPlano = plano.id;
  /** Asks people before money is moved, and says how much and whose it is. */
  const perguntar = async (pergunta: ChaveDeTraducao, perigosa = false) =>
    mostrarDialogoDescricao({
      titulo: translate(pergunta),
      quantia: formatarValorComMoeda(acerto.valor, acerto.moeda),
      descricao: plano.favorecido.nome,
      perigosa,
    });
  const confirmar = (pergunta: ChaveDeTraducao, fazer: () => void): Acao => ({
    rotulo: 'confirmar',
    tipo: 'principal',
    // `fazer` sends the event, and it only runs if people agree in the dialog. Otherwise the tap
    // has no effect.
    aoTocar: async () => (await perguntar(pergunta)) && fazer(),
  });
  // The same steps as in `confirmar`, but both the button and the dialog are marked as dangerous.
  const cancelar = (pergunta: ChaveDeTraducao, fazer: () => void): Acao => ({
    rotulo: 'cancelar',
    tipo: 'perigosa',
    aoTocar: async () => (await perguntar(pergunta, true)) && fazer(),
  });

  // A repayment can only be cancelled or confirmed; it has no date to schedule. Everything below
  // this branch is about a `Pagamento`.
  if (!(acerto instanceof Pagamento)) {
    return [
      cancelar('confirmacao_devolucao_cancelar', () =>
        enviar({ caso: 'CancelarDevolucaoEvent', idPlano, acerto }),
      ),
      confirmar('confirmacao_devolucao_confirmar', () =>
        enviar({ caso: 'ConfirmarDevolucaoEvent', idPlano, acerto }),
      ),
    ];
  }
  // Serves for the first date and for a new one, with the same event. Picking a day is already a
  // deliberate step, so no question follows, and closing the picker without a choice sends
  // nothing. With `intervalo: false` a single day is picked, and it arrives as `inicio`.
  const agendar = async () => {
    const escolha = await exibirModal({ intervalo: false, primeiraData: DataHora.agora() });
    if (escolha) enviar({ caso: 'AgendarPagamentoEvent', idPlano, acerto, dia: escolha.inicio });
  };
  // A scheduled payment has no button to confirm it. People can move it to another day, or cancel
  // the schedule and then confirm the payment from the buttons below.
  if (acerto.status === 'Agendado') {
    return [
      cancelar('confirmacao_agendamento_cancelar', () =>
        enviar({ caso: 'CancelarAgendamentoEvent', idPlano, acerto }),
      ),
      { rotulo: 'reagendar', tipo: 'comum', aoTocar: agendar },
    ];
  }
  return [
    { rotulo: 'agendar', tipo: 'comum', aoTocar: agendar },
    confirmar('confirmacao_pagamento_confirmar', () =>
      enviar({ caso: 'ConfirmarPagamentoEvent', idPlano, acerto }),
    ),
  ];
}

/**
 * The message grows and shrinks with the row, and the row may wrap, so a long text leaves room for
 * the button.
 */
const estilos = StyleSheet.create({
  aviso: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingTop: 10,
    paddingHorizontal: 14,
  },
  falha: { ...estilosDeTexto.bodyMedium, flexGrow: 1, flexShrink: 1 },
  /** As high as the buttons, so that nothing moves while people tap. */
  emCurso: { flex: 1, height: 48, justifyContent: 'center' },
  rotulo: { fontSize: 14 },
});
