/*
 * Puts one payment or repayment of a plan on a card: who it is for, how much it is, its status and
 * a sentence about it. The card holds no state of its own. It passes `plano` and `acerto` on to
 * `AcoesDoAcerto`, which fills the footer, while a tap on the card itself opens the payments of
 * the plan in a web view.
 */
import { StyleSheet, Text } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { nomeDoAcerto } from '#/features/conferencia_pagamentos/detalhes/nomeDoAcerto';
import { type Acerto, Pagamento, type PlanoPendenteParaPagamento } from '#/models/pagamentos';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData, formatarValorComMoeda } from '#/ui/formatadores';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { AcoesDoAcerto } from './AcoesDoAcerto';

/**
 * Also the props of `AcoesDoAcerto`. That file imports them as a type, so the two files don't
 * depend on each other in a circle at run time.
 */
export interface AcertoCardProps {
  readonly plano: PlanoPendenteParaPagamento;
  readonly acerto: Acerto;
}

/** The card of a payment or a repayment, with its buttons. */
export function PagamentoCard({ plano, acerto }: AcertoCardProps) {
  const { primaria } = usePaleta();
  // Stands on the card and is the title of the web view too, so people see the same name, such as
  // "#138", on both.
  const nomeDoPlano = `${translate('plano')} #${plano.id}`;
  return (
    <CardArredondado
      inicio={<AvatarUsuarioExpense usuario={plano.favorecido} raio={20} />}
      titulo={nomeDoAcerto(acerto)}
      subtitulo={
        <Text style={estilos.subtitulo}>
          {`${descricaoDe(acerto, plano.favorecido.nome)}\n`}
          <Text style={[estilos.plano, { color: primaria }]}>{nomeDoPlano}</Text>
        </Text>
      }
      fim={formatarValorComMoeda(acerto.valor, acerto.moeda)}
      status={acerto.status}
      aoTocar={() =>
        void abrirRota('/webview', { url: `expense/#/plano/${plano.id}/pagamentos`, titulo: nomeDoPlano })
      }
      rodape={<AcoesDoAcerto plano={plano} acerto={acerto} />}
    />
  );
}

/**
 * Chooses the sentence under the title and puts the person's name in it. Repayments have one
 * sentence, whatever their status.
 */
function descricaoDe(acerto: Acerto, nome: string): string {
  if (!(acerto instanceof Pagamento)) {
    return preencherParametros(translate('pagamento_card_descricao_devolucao'), [nome]);
  }
  // The sentence with the date needs both the status and the date. A payment that is "Agendado"
  // but has no `dataPagamento` gets the one for pending payments, rather than a gap.
  const { status, dataPagamento } = acerto;
  return status === 'Agendado' && dataPagamento
    ? preencherParametros(translate('pagamento_card_descricao_agendado'), [nome, formatarData(dataPagamento)])
    : preencherParametros(translate('pagamento_card_descricao_pendente'), [nome]);
}

const estilos = StyleSheet.create({
  subtitulo: {
    ...estilosDeTexto.bodyMedium,
    letterSpacing: 0,
    lineHeight: 17,
    color: AppPalette.textoCinza,
  },
  plano: fonte(500),
});
