import { StyleSheet, View } from 'react-native';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { exibirRotaSugerida } from '#/features/despesas/quilometragem/exibirRotaSugerida';
import { MapaDoTrajeto } from '#/features/despesas/quilometragem/MapaDoTrajeto';
import { ResumoDoTrajeto } from '#/features/despesas/quilometragem/ResumoDoTrajeto';
import { valorQueVale } from '#/features/planos/cartoes/valorDoItem';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { abrirDespesa } from '#/features/planos/plano/abrirDespesa';
import type { Despesa } from '#/models/despesas';
import { Botao } from '#/ui/componentes/Botao';
import { HeaderModalBottomSheetAndDialog } from '#/ui/dialogos/HeaderModalBottomSheetAndDialog';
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
      {comprovante && <MapaDoTrajeto comprovante={comprovante} />}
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
