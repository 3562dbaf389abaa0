import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { exibirRotaSugerida } from '#/features/despesas/quilometragem/exibirRotaSugerida';
import { ResumoDoTrajeto } from '#/features/despesas/quilometragem/ResumoDoTrajeto';
import { valorQueVale } from '#/features/planos/cartoes/valorDoItem';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { abrirDespesa } from '#/features/planos/plano/abrirDespesa';
import type { Despesa } from '#/models/despesas';
import { ImagemDeBytes } from '#/ui/avatares/ImagemDeBytes';
import { Botao } from '#/ui/componentes/Botao';
import { HeaderModalBottomSheetAndDialog } from '#/ui/dialogos/HeaderModalBottomSheetAndDialog';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';
import { abrirRota } from '#/ui/navegacao';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { ItemPlanoModalProps } from './ItemPlanoModal';

interface DespesaPorKmModalProps extends Omit<ItemPlanoModalProps, 'item'> {
  readonly despesa: Despesa;
}

/** The sheet of a mileage expense: its distance, its time and its route. */
export function DespesaPorKmModal({ despesa, plano, atalho, cancelado }: DespesaPorKmModalProps) {
  const { comprovante, data, dataFim, origem, destino, rotaSugerida } = despesa;
  const planos = useDoEscopo(PlanoRepository);
  const { width } = useWindowDimensions();
  const fechar = useFechar();
  const tituloDoPlano = `${translate('plano')} ${plano.id} - ${plano.titulo}`;
  const trajeto = {
    distancia: valorQueVale(despesa).valorBase,
    inicio: data,
    fim: dataFim,
    de: origem?.endereco,
    ate: destino?.endereco,
  };
  return (
    <View>
      <HeaderModalBottomSheetAndDialog titulo={despesa.nome} />
      {/* The receipt of mileage is a map of the route. */}
      {comprovante && (
        <ImagemDeBytes
          url={urlImagemComprovante(comprovante.id)}
          largura={Math.min(width, 640)}
          altura={220}
          ajuste="cover"
        />
      )}
      <ResumoDoTrajeto {...trajeto} />
      <View style={estilos.acoes}>
        {atalho === 'plano' && (
          <Botao
            onPress={() => {
              fechar();
              void abrirRota('/plano', { idPlano: plano.id });
            }}
          >
            {tituloDoPlano}
          </Botao>
        )}
        {rotaSugerida && (
          <Botao mode="outlined" onPress={() => exibirRotaSugerida(rotaSugerida, trajeto)}>
            {translate('ver_rota_sugerida')}
          </Botao>
        )}
        {!cancelado && (
          <Botao
            mode="outlined"
            onPress={() => {
              fechar();
              void abrirDespesa(planos, despesa, plano.id);
            }}
          >
            {translate('editar_despesa')}
          </Botao>
        )}
      </View>
    </View>
  );
}

const estilos = StyleSheet.create({
  acoes: { gap: 12, paddingHorizontal: 24, paddingBottom: 8 },
});
