import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { ListaDaAba } from '#/features/planos/plano/abas/ListaDaAba';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { podeAdicionarDespesa } from '#/features/planos/plano/direitos';
import { abrirItemPlanoModal } from '#/features/planos/plano/item/abrirItemPlanoModal';
import { abrirPaginaDoPlano } from '#/features/planos/plano/portas/abrirPaginaDoPlano';
import type { Despesa, ItemDePlano } from '#/models/despesas';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { usePaleta } from '#/ui/paleta';
import { ExcluirAoDeslizar } from './ExcluirAoDeslizar';

/** The expenses that belong to no travel service. */
export function AbaDespesasDoPlano({ estado, enviar, usuario }: AbaDoPlanoProps) {
  const { plano, despesas, despesasEmExclusao } = estado;
  const { primaria } = usePaleta();
  const rotulo = translate('adicionar_despesa');
  const aoTocar = () =>
    abrirPaginaDoPlano({ idPlano: plano.id, pagina: 'despesa/new', titulo: rotulo, enviar });
  const abrir = useCallback(
    (item: ItemDePlano) => abrirItemPlanoModal({ item, plano, enviar }),
    [plano, enviar],
  );

  const desenhar = (despesa: Despesa) => {
    if (despesasEmExclusao.includes(despesa.id)) {
      return (
        <View style={estilos.excluindo}>
          <IndicadorDeCarregamento cor={primaria} tamanho={28} />
        </View>
      );
    }
    const cartao = <ItemPlanoCard item={despesa} exibirStatus aoTocar={abrir} />;
    // Only what nobody has been asked to approve can go.
    if (despesa.status !== 'Criado') return cartao;
    const excluir = () => enviar({ tipo: 'ExcluirDespesaDoPlanoEvent', despesa });
    return (
      <ExcluirAoDeslizar key={despesa.id} aoExcluir={excluir}>
        {cartao}
      </ExcluirAoDeslizar>
    );
  };

  return (
    <MolduraDaAba
      estado={estado}
      enviar={enviar}
      adicionar={podeAdicionarDespesa(usuario) && { rotulo, aoTocar }}
    >
      <ListaDaAba
        itens={despesas}
        chave={({ id, idOffline }) => `${id} ${idOffline}`}
        desenhar={desenhar}
        imagem="plano_despesas_vazio"
        ausencia="ausencia_despesas"
      />
    </MolduraDaAba>
  );
}

const estilos = StyleSheet.create({ excluindo: { minHeight: 80, justifyContent: 'center' } });
