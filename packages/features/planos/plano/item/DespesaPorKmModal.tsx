import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { abrirComprovante } from '#/features/planos/plano/portas/abrirComprovante';
import { abrirDespesa } from '#/features/planos/plano/portas/abrirDespesa';
import type { Despesa } from '#/models/despesas';
import { ImagemDeBytes } from '#/ui/avatares/ImagemDeBytes';
import { Botao } from '#/ui/componentes/Botao';
import { HeaderModalBottomSheetAndDialog } from '#/ui/dialogos/HeaderModalBottomSheetAndDialog';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData, formatarHora, formatarKm } from '#/ui/formatadores';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { ItemPlanoModalProps } from './ItemPlanoModal';

interface DespesaPorKmModalProps extends Omit<ItemPlanoModalProps, 'item'> {
  readonly despesa: Despesa;
}

/** A mileage expense: how far, when, and the way. */
export function DespesaPorKmModal({ despesa, plano, atalho, enviar }: DespesaPorKmModalProps) {
  const { comprovante, valor, data, dataFim, origem, destino, rotaSugerida } = despesa;
  const { width } = useWindowDimensions();
  const fechar = useFechar();
  const tituloDoPlano = `${translate('plano')} ${plano.id} - ${plano.titulo}`;
  const horas = [data, ...(dataFim ? [dataFim] : [])].map(formatarHora).join(' - ');
  return (
    <View>
      <HeaderModalBottomSheetAndDialog titulo={despesa.nome} />
      {/* Its receipt is the map of the way. */}
      {comprovante && (
        <ImagemDeBytes
          url={urlImagemComprovante(comprovante.id)}
          largura={Math.min(width, 640)}
          altura={220}
          ajuste="cover"
        />
      )}
      <View style={estilos.resumo}>
        <Text style={estilos.distancia}>{formatarKm(valor.valorBase)}</Text>
        <Text style={estilos.quando}>{`${formatarData(data)} ${horas}`}</Text>
      </View>
      <Percurso de={origem?.endereco} ate={destino?.endereco} />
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
          <Botao mode="outlined" onPress={() => abrirComprovante(rotaSugerida.comprovante)}>
            {translate('ver_rota_sugerida')}
          </Botao>
        )}
        <Botao
          mode="outlined"
          onPress={() => {
            fechar();
            void abrirDespesa(despesa, plano.id, enviar);
          }}
        >
          {translate('editar_despesa')}
        </Botao>
      </View>
    </View>
  );
}

interface PercursoProps {
  readonly de: string | undefined;
  readonly ate: string | undefined;
}

/** Two places, and a line from one to the other. */
function Percurso({ de, ate }: PercursoProps) {
  const { primaria } = usePaleta();
  const ponto = [estilos.ponto, { borderColor: primaria }];
  return (
    <View style={estilos.percurso}>
      <View style={estilos.lugar}>
        <View style={ponto} />
        <Text style={estilos.endereco}>{de}</Text>
      </View>
      <View style={[estilos.traco, { backgroundColor: primaria }]} />
      <View style={estilos.lugar}>
        <View style={[ponto, { backgroundColor: primaria }]} />
        <Text style={estilos.endereco}>{ate}</Text>
      </View>
    </View>
  );
}

const { preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  resumo: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    gap: 8,
    paddingHorizontal: 24,
    paddingTop: 20,
  },
  distancia: { ...estilosDeTexto.titleLarge, ...fonte(700), lineHeight: 24, color: preto87 },
  quando: { ...estilosDeTexto.bodyLarge, color: textoCinza },
  percurso: { padding: 24 },
  lugar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  ponto: { width: 12, height: 12, borderRadius: 6, borderWidth: 2 },
  traco: { width: 2, height: 20, marginLeft: 5 },
  endereco: { ...estilosDeTexto.bodyLarge, flex: 1, lineHeight: 20, color: preto87 },
  acoes: { gap: 12, paddingHorizontal: 24, paddingBottom: 8 },
});
