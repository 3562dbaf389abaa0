/*
 * Opens a sheet for an order of which only the id is known. The content asks a PedidoPorIdBloc for
 * the order, shows an indicator meanwhile, and changes to the usual details page as soon as the
 * state has an order. After a failure, a button sends the same event again.
 */
import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { PedidoPorIdBloc } from '#/features/viagens/pedido/PedidoPorIdBloc';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { usePaleta } from '#/ui/paleta';
import { DetalhesDaViagemPage } from './DetalhesDaViagemPage';

/** Opens the details of an order, which is fetched if it isn't stored. */
export const abrirPedidoPorId = (id: number): void =>
  void exibirBottomSheetGlobal(<PedidoPorId id={id} />, { titulo: `${translate('servico')} #${id}` });

function PedidoPorId({ id }: { readonly id: number }) {
  // The bloc is made for this screen and this id, with the repository from the scope.
  const bloc = useBlocDaTela((ler) => new PedidoPorIdBloc(ler(PedidoRepository), id));
  const [{ caso, pedido }, enviar] = useEstado(bloc);
  const { primaria } = usePaleta();
  // One function for the first request and for each new try, so both take the same path.
  const consultar = () => enviar({ caso: 'ConsultarPedidoEvent' });
  useAoAbrir(consultar);
  // Looked at before `caso`: an order that is there is shown whatever the case says.
  if (pedido) return <DetalhesDaViagemPage pedido={pedido} />;
  // Only the failure has a case of its own. Any other state without an order counts as waiting,
  // also the one before the first event.
  return (
    <View style={estilos.espera}>
      {caso === 'FalhaAoConsultarPedido' ? (
        <ConteudoComImagem
          imagem="falha_carregar_pagina"
          titulo={translate('falha_carregar_pedido')}
          rodape={
            <Botao mode="outlined" onPress={consultar}>
              {translate('tentar_novamente')}
            </Botao>
          }
        />
      ) : (
        <IndicadorDeCarregamento cor={primaria} tamanho={60} />
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  espera: { justifyContent: 'center', minHeight: 280, padding: 16 },
});
