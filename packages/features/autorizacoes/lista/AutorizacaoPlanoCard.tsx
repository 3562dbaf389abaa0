/*
 * Draws a plan that waits for approval as a card that unfolds to show its indicators. The outer
 * component connects the card to the bloc that sends approvals, while the inner one gets its plan
 * and actions as props and knows no bloc. Tapping the card or its arrow toggles the same state.
 * Approving goes through autorizarPlano, and the bloc's state then tells the card that its plan is
 * in progress.
 */
import { memo, type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useDoEscopo, useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { AcoesDoCartao, type AcoesDoCartaoProps } from '#/features/autorizacoes/andamento/AcoesDoCartao';
import { itensQueEsperam, totalDosItens } from '#/features/autorizacoes/dados/itensQueEsperam';
import type { Plano } from '#/models/planos';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { AutorizarPlanoBloc } from './AutorizacoesBloc';
import { autorizarPlano } from './autorizarPlano';
import { IndicadoresDoPlano } from './IndicadoresDoPlano';
import { textoDasViolacoes } from './textoDoPlano';

/** The card of a plan that waits for the user's approval. */
export const AutorizacaoPlanoCard = memo(function AutorizacaoPlanoCard({ plano }: { readonly plano: Plano }) {
  const bloc = useDoEscopo(AutorizarPlanoBloc);
  // One bloc serves the cards of all plans, and its state maps plan ids to their progress. Each
  // card looks up its own id, and a plan without an entry counts as not in progress.
  const [{ andamentos }] = useEstado(bloc);
  const { id } = plano;
  return (
    <CartaoDeAutorizacao
      plano={plano}
      autorizando={andamentos.get(id)?.caso === 'emCurso'}
      aoAutorizar={() => void autorizarPlano(bloc, plano)}
      aoVerDetalhes={() =>
        void abrirRota('/webview', {
          url: `expense/#/plano/${id}/sumario`,
          titulo: `${translate('plano')} #${id}`,
        })
      }
    />
  );
});

/**
 * The card sets these two itself: the arrow becomes the child of the actions, and the plan's title
 * becomes "de". The remaining props are passed on untouched.
 */
interface CartaoDeAutorizacaoProps extends Omit<AcoesDoCartaoProps, 'children' | 'de'> {
  readonly plano: Plano;
  /**
   * Only read at the first render. Changing it later neither opens nor closes the card.
   */
  readonly expandidoInicialmente?: boolean;
  /** Replaces the picture of the person whose plan it is. */
  readonly avatar?: ReactNode;
}

export function CartaoDeAutorizacao({
  plano,
  expandidoInicialmente = false,
  avatar,
  ...acoes
}: CartaoDeAutorizacaoProps) {
  const { id, titulo, favorecido, moeda, quantidadePoliticasVioladas: violadas } = plano;
  // Lists reuse a card for another plan. Storing the plan's id closes the card for the new one.
  const [expandido, definirExpandido] = useState(expandidoInicialmente ? id : undefined);
  // If the card was opened for plan 143 and is then reused for plan 144, the stored 143 differs
  // from 144, so it is drawn closed without an effect or a reset.
  const aberto = expandido === id;
  const alternar = () => definirExpandido(aberto ? undefined : id);
  // Only waiting items count. With one of 100 in status "Autorizacao" and one of 50 in another
  // status, the card shows 100, the same amount that the confirmation asks about.
  const valor = totalDosItens(itensQueEsperam(plano));
  return (
    <CardArredondado
      inicio={avatar ?? <AvatarUsuarioExpense usuario={favorecido} raio={20} />}
      titulo={titulo}
      subtitulo={
        <View>
          <Text style={estilos.subtitulo}>
            {preencherParametros(translate('descricao_plano_autorizacao'), [favorecido.nome, String(id)])}
          </Text>
          {violadas > 0 && <Text style={estilos.violadas}>{textoDasViolacoes(plano)}</Text>}
        </View>
      }
      fim={formatarValorComMoeda(valor, moeda)}
      cor={violadas > 0 ? AppPalette.material.vermelhoPalido : undefined}
      aoTocar={alternar}
      rodape={
        <>
          {aberto && <IndicadoresDoPlano plano={plano} />}
          <AcoesDoCartao {...acoes} de={titulo}>
            <BotaoDeIcone
              icon={icone(aberto ? 'expand-less' : 'expand-more')}
              iconColor={AppPalette.textoCinza}
              accessibilityLabel={`${translate('resumo')}: ${titulo}`}
              aria-expanded={aberto}
              onPress={alternar}
            />
          </AcoesDoCartao>
        </>
      }
    />
  );
}

const estilos = StyleSheet.create({
  subtitulo: {
    ...estilosDeTexto.bodyMedium,
    letterSpacing: 0,
    lineHeight: 17,
    color: AppPalette.cinzaSobrePalido,
  },
  violadas: {
    ...estilosDeTexto.bodyMedium,
    ...fonte(700),
    lineHeight: 17,
    color: AppPalette.erro,
  },
});
