/*
 * Opens a bottom sheet for one drive that is stored on the device, with its map, its summary and
 * the state of its sending. Map and summary come from the drive that was handed in. Situacao
 * follows DespesaPorDistanciaRodadaBloc: it sends the drive on request, closes the sheet upon
 * success, and takes over the new reason upon failure. That reason decides which notice and which
 * button appear.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useAoMudar, useDoEscopo, useEmCurso } from '#/base/react';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { usePodeCriarPlano } from '#/features/planos/criacao/usePodeCriarPlano';
import type { DespesaPorDistanciaRodada } from '#/models/quilometragem';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { icone, type NomeDoIcone } from '#/ui/componentes/icone';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDataHora } from '#/ui/formatadores';
import { MapaDeRota } from '#/ui/mapas/MapaDeRota';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { DespesaPorDistanciaRodadaBloc } from './DespesaPorDistanciaRodadaBloc';
import { ResumoDoTrajeto } from './ResumoDoTrajeto';
import { trajetoFeito } from './trajetoFeito';

export const tituloDoPercurso = ({ dataInicial }: DespesaPorDistanciaRodada): string =>
  preencherParametros(translate('percurso_do_dia'), [formatarDataHora(dataInicial)]);

/** Opens a drive that waits on the device, and says why it isn't an expense yet. */
export const abrirPercursoDoDia = (trajeto: DespesaPorDistanciaRodada): void =>
  void exibirBottomSheetGlobal(<PercursoDoDiaSheet trajeto={trajeto} />, {
    titulo: tituloDoPercurso(trajeto),
  });

interface PercursoDoDiaSheetProps {
  readonly trajeto: DespesaPorDistanciaRodada;
}

function PercursoDoDiaSheet({ trajeto }: PercursoDoDiaSheetProps) {
  // A drive may have ended without an address, such as without a network; its end on the map then
  // gets an empty title.
  const { pontos, enderecoInicial, enderecoFinal = '' } = trajeto;
  // Undefined if the drive has no points, and then the map is left out. With a single point,
  // at(-1) gives the same one, so start and end coincide.
  const [inicio] = pontos;
  return (
    <>
      {inicio && (
        <View style={estilos.mapa}>
          <MapaDeRota
            inicio={{ ...inicio, titulo: enderecoInicial }}
            fim={{ ...pontos.at(-1), titulo: enderecoFinal }}
          />
        </View>
      )}
      <ResumoDoTrajeto {...trajetoFeito(trajeto)} />
      <Situacao trajeto={trajeto} />
    </>
  );
}

/**
 * Says how the sending of the drive stands. The order of the branches matters: a sending under way
 * comes first, then the reasons with a notice of their own, then the general one.
 */
function Situacao({ trajeto }: PercursoDoDiaSheetProps) {
  const { idDespesaOffline } = trajeto;
  // The stored reason is only the first value. After that the state belongs to this component, and
  // a later failure replaces it without a new trajeto prop.
  const [motivo, definirMotivo] = useState(trajeto.motivoFalhaDeSincronizacao);
  const bloc = useDoEscopo(DespesaPorDistanciaRodadaBloc);
  const enviando = useEmCurso(bloc, ['EnviarDespesaPorKm']);
  const { podeCriarPlano, podeCriarAqui } = usePodeCriarPlano();
  const { primaria } = usePaleta();
  const fechar = useFechar();
  // The reason may change between two tries: a drive first refused for want of a plan may next
  // fail while the expense is created, and the notice changes with it.
  useAoMudar(bloc, (state) => {
    if (state.caso === 'DespesaPorKmEnviada') fechar();
    if (state.caso === 'DespesaPorKmFalhaAoEnviar') definirMotivo(state.motivo);
  });
  // Serves the retry button and also aoCriarPlano, so people needn't ask for the sending again
  // after they have created a plan.
  const enviar = () => bloc.enviar({ caso: 'EnviarDespesaPorKm', idDespesaOffline });
  const sincronizarNovamente = (
    <Botao mode="contained" onPress={enviar}>
      {translate('sincronizar_novamente')}
    </Botao>
  );
  // Hides the buttons during a sending, so that the drive can't be sent again from here, and also
  // the old reason, which may no longer hold. The hooks all stand above this first return.
  if (enviando) {
    return (
      <View style={estilos.situacao}>
        <IndicadorDeCarregamento cor={primaria} />
      </View>
    );
  }
  if (motivo === 'FalhaAoCriarDespesa') {
    return (
      <Aviso
        sinal="error"
        cor={AppPalette.erro}
        titulo="mensagem_de_falha_ao_sincronizar_despesa_por_km"
        texto="mensagem_explicativa_para_falha_ao_sincronizar_despesa_por_km"
      >
        {sincronizarNovamente}
      </Aviso>
    );
  }
  // The missing plan has to come first, so there is no plain retry button here. podeCriarPlano
  // chooses the text, while podeCriarAqui decides about the button.
  if (motivo === 'NaoExistePlanoValidoParaCriarDespesaPorKm') {
    return (
      <Aviso
        sinal="event-busy"
        cor={AppPalette.material.laranja}
        titulo="falha_nao_existe_plano_valido_despesa_km_titulo"
        texto={
          podeCriarPlano
            ? 'mensagem_para_criar_plano_valido_para_despesa_por_km'
            : 'nenhum_plano_aberto_para_despesa'
        }
      >
        {podeCriarAqui && (
          <Botao mode="contained" onPress={() => abrirAdicionarPlano({ aoCriarPlano: enviar })}>
            {translate('criar_plano')}
          </Botao>
        )}
      </Aviso>
    );
  }
  // Reached without a reason, and also with one that has no branch above. The drive then appears
  // as merely pending, and can be sent by hand.
  return (
    <Aviso sinal="cloud-upload" cor={primaria} titulo="menssagem_de_despesa_pendente_de_sincronizacao">
      {sincronizarNovamente}
    </Aviso>
  );
}

/**
 * The title and the text are translation keys and not finished texts; Aviso translates them
 * itself.
 */
interface AvisoProps {
  readonly sinal: NomeDoIcone;
  readonly cor: string;
  readonly titulo: ChaveDeTraducao;
  readonly texto?: ChaveDeTraducao;
  /** A button for what people can do about it. */
  readonly children?: ReactNode;
}

/**
 * The children stand outside the view with the status role, so the button isn't part of the
 * message that a screen reader announces.
 */
const Aviso = ({ sinal, cor, titulo, texto, children }: AvisoProps) => (
  <View style={estilos.situacao}>
    <View role="status" style={estilos.aviso}>
      {icone(sinal)({ size: 40, color: cor })}
      <View style={estilos.textos}>
        <Text style={estilos.titulo}>{translate(titulo)}</Text>
        {texto && <Text style={estilos.texto}>{translate(texto)}</Text>}
      </View>
    </View>
    {children}
  </View>
);

const { preto87, textoCinza } = AppPalette;
/**
 * With flex: 1, textos takes the width that the icon leaves, so long messages wrap inside the row.
 */
const estilos = StyleSheet.create({
  mapa: { height: 180 },
  situacao: { gap: 16, paddingHorizontal: 24, paddingBottom: 24 },
  aviso: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  textos: { flex: 1, gap: 4 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 20, color: preto87 },
  texto: { ...estilosDeTexto.bodyMedium, lineHeight: 18, color: textoCinza },
});
