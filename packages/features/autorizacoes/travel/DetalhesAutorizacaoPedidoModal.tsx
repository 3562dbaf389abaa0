/*
 * Shows one travel order in a bottom sheet: the price, a column of rows and two buttons. The
 * exported opener passes the order and the approve callback to the modal, which builds its rows
 * with the shared text helpers. Rows without a value are left out, except the one for status and
 * deadline, which is always drawn. The sheet sends nothing itself: a button closes it and then
 * opens the web page or runs the caller's callback.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { traducaoSeHouver, translate } from '#/core/i18n/traducoes';
import { statusDeExibicao } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { LogoCiaAerea } from '#/ui/cartoes/LogoCiaAerea';
import { Botao } from '#/ui/componentes/Botao';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { abrirPedidoNaWeb } from './autorizarPedido';
import { datasDoTrecho, formaDePagamento, textoDoTrecho, valorDoPedido } from './textosDoPedido';

/** Opens the details of a travel order, with a button to approve it. */
export const exibirDetalhesDoPedido = (pedido: Pedido, aoAutorizar: () => void): Promise<undefined> =>
  exibirBottomSheetGlobal(<DetalhesAutorizacaoPedidoModal pedido={pedido} aoAutorizar={aoAutorizar} />, {
    titulo: `${translate('pedido')} #${pedido.id}`,
  });

interface DetalhesAutorizacaoPedidoModalProps {
  readonly pedido: Pedido;
  /**
   * Called after the sheet has been told to close, so it may open a dialog or a page of its own.
   */
  readonly aoAutorizar: () => void;
}

function DetalhesAutorizacaoPedidoModal({ pedido, aoAutorizar }: DetalhesAutorizacaoPedidoModalProps) {
  const fechar = useFechar();
  const { tipoDeServico, reservaEscolhida: reserva, passageiros, empresa, consultor, dataCriacao } = pedido;
  // Only the first booked item gets rows. Without a booking, or with an empty one, both the route
  // row and the first calendar row disappear.
  const trecho = reserva?.itens[0];
  const pagamento = formaDePagamento(pedido);
  // Undefined if there is no deadline, otherwise a boolean. A deadline equal to the current moment
  // already counts as expired, because comparar then gives 0.
  const venceu = reserva?.prazo && reserva.prazo.comparar(DataHora.agora()) <= 0;
  // Below, the status in lower case is looked up as a translation key; if there is no such
  // translation, the status is shown as it is.
  const status = statusDeExibicao(pedido);
  // Returns a handler instead of acting at once: aoSair(aoAutorizar) is evaluated during render,
  // and only the inner function runs on a press. Closing comes first, so that whatever the action
  // opens follows the sheet rather than competing with it.
  const aoSair = (acao: () => void) => () => {
    fechar();
    acao();
  };
  return (
    <View>
      <Text style={estilos.valor}>{valorDoPedido(pedido)}</Text>
      <View style={estilos.linhas}>
        {trecho && (
          <Linha
            icone={
              trecho instanceof ServicoAereo ? (
                <LogoCiaAerea cia={trecho.nomeCiaAerea} altura={24} puro />
              ) : (
                `Travel_${tipoDeServico}`
              )
            }
            texto={textoDoTrecho(trecho)}
          />
        )}
        {trecho && <Linha icone="Calendario" texto={datasDoTrecho(trecho).filter(Boolean).join('\n')} />}
        {passageiros.length > 0 && (
          <Linha
            icone="Passageiros"
            legenda={translate('passageiros')}
            texto={passageiros.map(({ nomeCompleto }) => nomeCompleto).join('\n')}
          />
        )}
        {pagamento.texto !== '' && <Linha icone={pagamento.icone} texto={pagamento.texto} />}
        <Linha
          icone="Prazo"
          legenda={traducaoSeHouver(status.toLowerCase()) ?? status}
          texto={venceu ? translate('com_prazo_expirado') : reserva?.prazo ? formatarData(reserva.prazo) : ''}
          alerta={venceu}
        />
        {empresa && <Linha icone="Empresa" texto={empresa.nome} />}
        {consultor && (
          <Linha
            icone={<FotoUsuario nome={consultor.nome} raio={12} />}
            legenda={translate('consultor')}
            texto={consultor.nome}
          />
        )}
        {dataCriacao && (
          <Linha icone="Calendario" legenda={translate('data_do_pedido')} texto={formatarData(dataCriacao)} />
        )}
      </View>
      <View style={estilos.botoes}>
        <Botao mode="outlined" style={estilos.botao} onPress={aoSair(() => abrirPedidoNaWeb(pedido.id))}>
          {translate('detalhes')}
        </Botao>
        <Botao mode="contained" style={estilos.botao} onPress={aoSair(aoAutorizar)}>
          {translate('autorizar')}
        </Botao>
      </View>
    </View>
  );
}

interface LinhaProps {
  /** The name of an icon, or a picture. */
  readonly icone: ReactNode;
  /**
   * Undefined leaves out the caption, whereas an empty texto leaves out the text below it. The
   * status row uses both: without a deadline, only its caption is seen.
   */
  readonly legenda?: string;
  readonly texto: string;
  /**
   * undefined is allowed explicitly because the deadline row passes venceu, which is undefined
   * without a deadline. The default value in Linha turns it into false.
   */
  readonly alerta?: boolean | undefined;
}

/**
 * A string is taken as an icon's name and drawn by IconeTipoItem; any other node, such as an
 * airline's logo or the consultant's picture, is rendered unchanged. Names joined with line breaks
 * share one row, so three passengers take three lines beside a single icon.
 */
const Linha = ({ icone, legenda, texto, alerta = false }: LinhaProps) => (
  <View style={estilos.linha}>
    <View style={estilos.icone}>
      {typeof icone === 'string' ? <IconeTipoItem tipo={icone} tamanho={24} /> : icone}
    </View>
    <View style={estilos.textos}>
      {legenda !== undefined && <Text style={estilos.legenda}>{legenda}</Text>}
      {texto !== '' && <Text style={[estilos.texto, alerta && estilos.alerta]}>{texto}</Text>}
    </View>
  </View>
);

/**
 * The styles stand below the components that use them. This works because they are read only on
 * render, when the module has been fully evaluated.
 */
const { preto87, textoCinza, erro } = AppPalette;
const estilos = StyleSheet.create({
  valor: { ...estilosDeTexto.headlineMedium, ...fonte(700), textAlign: 'center', color: preto87 },
  botoes: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingBottom: 8 },
  botao: { flex: 1 },
  linhas: { gap: 14, padding: 20 },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  icone: { width: 28, alignItems: 'center' },
  textos: { flex: 1 },
  legenda: { ...estilosDeTexto.bodyMedium, color: textoCinza },
  texto: { ...estilosDeTexto.bodyLarge, lineHeight: 21, color: preto87 },
  alerta: { ...fonte(700), color: erro },
});
