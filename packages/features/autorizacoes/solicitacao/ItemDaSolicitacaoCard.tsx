/*
 * Draws one item of a request with a footer about its approval. The footer shows an error if the
 * item has no valid booking, a note if it is approved automatically, or else its stages. Stages
 * that notify all their approvers are just listed; for the others together, one field opens a
 * search dialog, and the person picked there is passed to aoEscolher. The card doesn't store the
 * choice: the field shows the autorizador that comes in with the props.
 */
import { StyleSheet, Text, View } from 'react-native';
import { contemTexto } from '#/base/contemTexto';
import { translate } from '#/core/i18n/traducoes';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import type { FluxoDeAutorizacao, NivelDoFluxo } from '#/models/autorizacoes';
import type { UsuarioExpense } from '#/models/usuarios';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';
import { estilosDeTexto } from '#/ui/fontes';
import { CampoTocavel } from '#/ui/formularios/CampoTocavel';
import { AppPalette } from '#/ui/paleta';
import type { ItemDaSolicitacao } from './SolicitarAutorizacaoOuPrestarContasBloc';

interface ItemDaSolicitacaoCardProps extends ItemDaSolicitacao {
  readonly aoEscolher: (autorizador: UsuarioExpense) => void;
}

/** An item that needs approval, and the person who will be asked for it. */
export const ItemDaSolicitacaoCard = (props: ItemDaSolicitacaoCardProps) => (
  <ItemPlanoCard
    item={props.item}
    exibirQuantia
    rodape={
      <View style={estilos.detalhes}>
        {props.semReservaValida ? (
          <Text style={estilos.falta}>{translate('necessario_reserva_valida')}</Text>
        ) : (
          <Autorizadores {...props} />
        )}
      </View>
    }
  />
);

function Autorizadores({ fluxo, autorizador, aoEscolher }: ItemDaSolicitacaoCardProps) {
  if (fluxo.autorizacaoAutomatica) {
    return <Text style={estilos.texto}>{translate('item_sera_autorizado_automaticamente')}</Text>;
  }
  // If the dialog gives no person back, aoEscolher isn't called, so the earlier choice stays.
  const escolher = async () => {
    const escolhido = await escolherAutorizador(fluxo, autorizador);
    if (escolhido) aoEscolher(escolhido);
  };
  // The two parts can appear together, if some stages notify everybody and others don't. With no
  // stages at all, every() is true, so the field isn't shown either.
  return (
    <>
      {fluxo.niveisDeFluxo.filter(notificaTodos).map((nivel) => (
        <Text key={nivel.nivel} style={estilos.texto}>
          {`${etapa(nivel)}: ${translate('item_ira_notificar_todos_autorizadores')} (${nomes(nivel)})`}
        </Text>
      ))}
      {!fluxo.niveisDeFluxo.every(notificaTodos) && (
        <CampoTocavel
          rotulo={translate('autorizador')}
          valor={autorizador?.nome}
          pedido={translate('escolha_o_autorizador')}
          aoTocar={escolher}
        />
      )}
    </>
  );
}

/**
 * The flag counts only if it is exactly true. A stage without it needs a choice.
 */
const notificaTodos = ({ notificaTodosAutorizadoresDoNivel }: NivelDoFluxo): boolean =>
  notificaTodosAutorizadoresDoNivel === true;
const etapa = ({ nivel }: NivelDoFluxo): string => `${translate('etapa')} ${nivel}`;
const nomes = ({ autorizadores }: NivelDoFluxo): string => autorizadores.map(({ nome }) => nome).join(', ');

/** Lets people choose one approver, from any stage. */
async function escolherAutorizador(
  { niveisDeFluxo }: FluxoDeAutorizacao,
  atual?: UsuarioExpense,
): Promise<UsuarioExpense | undefined> {
  // If stage 1 notifies everybody and stages 2 and 3 don't, the options are the approvers of 2 and
  // 3, each with the label of their stage.
  const niveis = niveisDeFluxo.filter((nivel) => !notificaTodos(nivel));
  const opcoes = niveis.flatMap((nivel) =>
    nivel.autorizadores.map((autorizador) => ({ autorizador, detalhe: etapa(nivel) })),
  );
  const escolha = await escolherPesquisando({
    titulo: translate('escolha_o_autorizador'),
    lugares: [async (texto) => opcoes.filter(({ autorizador }) => contemTexto(autorizador.nome, texto))],
    chave: ({ autorizador }) => autorizador.id,
    textoDe: ({ autorizador }) => autorizador.nome,
    // The stage helps only where the options come from several; with a single one left it would be
    // the same in each row.
    detalheDe: ({ detalhe }) => (niveis.length > 1 ? detalhe : undefined),
    figura: ({ autorizador }) => <AvatarUsuarioExpense usuario={autorizador} raio={20} />,
    atual: atual?.id,
  });
  return escolha?.autorizador;
}

const { textoCinza, erro } = AppPalette;
const estilos = StyleSheet.create({
  detalhes: { gap: 8, paddingHorizontal: 14, paddingBottom: 14 },
  texto: { ...estilosDeTexto.bodyMedium, lineHeight: 18, color: textoCinza },
  falta: { ...estilosDeTexto.bodyMedium, lineHeight: 18, color: erro },
});
