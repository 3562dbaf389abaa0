/*
 * Shows a payment or a repayment in a sheet that slides over the current page, just for reading:
 * nothing here changes its status. All that is shown comes from the `Acerto` that the caller hands
 * in, so opening the sheet loads no plan. Its two buttons lead on to the plan and to the picture
 * of the receipt, and each is left out if there is nothing to open. The name from `nomeDoAcerto`
 * serves twice, as the title and as the label of the sheet.
 */
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { type Acerto, Pagamento } from '#/models/pagamentos';
import { Botao } from '#/ui/componentes/Botao';
import { DetalhesEmFolha } from '#/ui/dialogos/DetalhesEmFolha';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData, formatarValorComMoeda } from '#/ui/formatadores';
import { abrirVisualizadorDeImagem } from '#/ui/fotos/abrirVisualizadorDeImagem';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { nomeDoAcerto } from './nomeDoAcerto';

/** Opens the details of a payment or a repayment: its amount, its date and its items. */
export const abrirPagamentoModal = (acerto: Acerto): void =>
  void mostrar(<PagamentoModal acerto={acerto} />, { tipo: 'folha', rotulo: nomeDoAcerto(acerto) });

function PagamentoModal({ acerto }: { readonly acerto: Acerto }) {
  // `dataPagamento`, `idPlano` and `comprovante` may be missing. Without a date or a plan, the
  // matching line gets `undefined` as its text. The id is compared with `undefined` and not just
  // tested for truth, so an id of 0 would still count as a plan.
  const { valor, moeda, status, dataPagamento, idPlano, comprovante } = acerto;
  const { sobrePrimaria } = usePaleta();
  const fechar = useFechar();
  // An advance only has its own items. All other payments are calculated from the whole plan.
  const ehAdiantamento = acerto instanceof Pagamento && acerto.tipo === 'Adiantamento';
  // Planned items come first, then expenses. The two lists are numbered separately, so after
  // joining them an id no longer identifies an entry.
  const itens = [...acerto.planejamentoDoPagamento, ...acerto.itensDoPagamento];
  return (
    <DetalhesEmFolha
      icone={<IconeTipoItem tipo="pagamento" tamanho={28} cor={sobrePrimaria} />}
      titulo={nomeDoAcerto(acerto)}
      quantia={formatarValorComMoeda(valor, moeda)}
      status={status}
      dados={[
        { icone: 'event', texto: dataPagamento && formatarData(dataPagamento) },
        { icone: 'list-alt', texto: idPlano === undefined ? undefined : `${translate('plano')} #${idPlano}` },
      ]}
    >
      <View style={estilos.itens}>
        <Text role="heading" style={estilos.titulo}>
          {translate(ehAdiantamento ? 'itens_e_despesas_do_pagamento' : 'itens_e_despesas_do_plano')}
        </Text>
        {itens.length === 0 && <Text style={estilos.vazio}>{translate('ausencia_de_itens')}</Text>}
        {itens.map((item, indice) => (
          // An expense and a planned item may have the same id, so the key is the position. The list never changes.
          // biome-ignore lint/suspicious/noArrayIndexKey: see above.
          <ItemPlanoCard key={indice} item={item} exibirQuantia />
        ))}
      </View>
      <View style={estilos.acoes}>
        {idPlano !== undefined && (
          <Botao
            mode="contained"
            onPress={() => {
              // The sheet closes before the plan opens, so that it doesn't stay in front of the
              // new page. Nobody waits for `abrirRota`, hence the `void`.
              fechar();
              void abrirRota('/plano', { idPlano });
            }}
          >
            {translate('ver_plano')}
          </Botao>
        )}
        {comprovante && (
          <Botao
            mode="outlined"
            onPress={() => abrirVisualizadorDeImagem({ imagem: urlImagemComprovante(comprovante.id) })}
          >
            {translate('comprovante')}
          </Botao>
        )}
      </View>
    </DetalhesEmFolha>
  );
}

/**
 * The heading and the text for an empty list have 8 of their own on top of the 16 around the
 * items. That makes 24, so they line up with the buttons below.
 */
const estilos = StyleSheet.create({
  itens: { gap: 10, paddingHorizontal: 16, paddingBottom: 20 },
  titulo: { ...estilosDeTexto.titleMedium, paddingHorizontal: 8, color: AppPalette.preto87 },
  vazio: { ...estilosDeTexto.bodyLarge, paddingHorizontal: 8, color: AppPalette.textoCinza },
  acoes: { gap: 12, paddingHorizontal: 24, paddingBottom: 8 },
});
