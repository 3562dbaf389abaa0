/*
 * Shows a flight, the way calculated for it and, under some conditions, tips. `PaginaDoVoo` hands
 * over the flight for the route's parameters, and `Trajeto` draws the calculation that this flight
 * carries. A new start address or lead time goes up from `Trajeto` to the page, which sends it to
 * `TrajetosDeCasaBloc`. The result isn't kept here: it shows once the flight passed in has a new
 * `calculoDeTrajeto`.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { useBloc, useDoEscopo, useEmCurso } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { CabecalhoDoServicoAereo } from '#/features/assistente_de_viagem/CabecalhoDoServicoAereo';
import type { PedidoDeTrajeto } from '#/features/assistente_de_viagem/dados/CalculoDeTrajetoRepository';
import { IrAgoraCard } from '#/features/assistente_de_viagem/ir_para/IrAgoraCard';
import { irPeloTrajeto } from '#/features/assistente_de_viagem/ir_para/irAoServico';
import { PaginaDoVoo } from '#/features/assistente_de_viagem/PaginaDoVoo';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import type { ServicoAereo } from '#/models/segmentos';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { Cartao } from '#/ui/componentes/Cartao';
import { Dado } from '#/ui/componentes/Dado';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarHora } from '#/ui/formatadores';
import { useMensagens } from '#/ui/mensagens/mensagens';
import type { Rotas } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';
import { abrirSelecionarAntecedencia } from './abrirSelecionarAntecedencia';
import { CalculoDeTrajetoForm } from './CalculoDeTrajetoForm';
import { DicasDoTrajetoSection } from './DicasDoTrajetoSection';
import { EnderecoDoTrajetoField } from './EnderecoDoTrajetoField';
import {
  antecedenciaDe,
  podeCalcularTrajeto,
  textoDaDuracao,
  textoDoHorarioDoTrajeto,
} from './regrasDoTrajeto';
import { TrajetosDeCasaBloc } from './TrajetosDeCasaBloc';

/** The way between home and the airport of a flight: when to leave, how long it takes, and tips. */
export function DetalhesTrajetoPage() {
  const { params } = useRoute<RouteProp<Rotas, '/detalhes_trajeto'>>();
  const [{ licenciado }] = useBloc(UsuarioBloc);
  // Taken from the scope and not made for this page, because `Trajeto` and `DicasDoTrajetoSection`
  // follow the same bloc for progress and results.
  const trajetos = useDoEscopo(TrajetosDeCasaBloc);
  // Just the two ways to fail have a text. A success needs none, as the page then shows the new
  // way.
  useMensagens(trajetos, {
    TrajetoCalculado: null,
    FalhaAoCalcularTrajeto: ['falha', 'erro_recuperar_dados_trajeto'],
    TrajetoSemConexao: ['aviso', 'usuario_sem_internet'],
  });
  // This alone isn't enough for tips: the flight must also have a calculated way with
  // `segmentoViagemIda` set.
  const usaDicas = parametroLicenciadoAtivo(licenciado, 'UsaDicasDoTrajetoSegmento');
  return (
    <PaginaDoVoo titulo={translate('detalhes_da_rota')} {...params}>
      {(voo) => (
        <>
          <Cartao style={estilos.cartao}>
            <CabecalhoDoServicoAereo voo={voo} comHorarios />
            <Dado icone="schedule" rotulo="horario_do_voo" valor={formatarHora(voo.dataInicio)} />
          </Cartao>
          <Trajeto
            voo={voo}
            aoEscolher={(escolha) => trajetos.enviar({ caso: 'CalcularTrajetoEvent', ...params, ...escolha })}
          />
          {usaDicas && voo.calculoDeTrajeto?.segmentoViagemIda && (
            <DicasDoTrajetoSection idSegmento={voo.id} />
          )}
        </>
      )}
    </PaginaDoVoo>
  );
}

interface TrajetoProps {
  readonly voo: ServicoAereo;
  /**
   * Each call carries one of the two values: `antecedencia` after a change of the lead time, or
   * `placeIdOrigem` after the choice of an address. The page adds the route's parameters.
   */
  readonly aoEscolher: (escolha: Pick<PedidoDeTrajeto, 'antecedencia' | 'placeIdOrigem'>) => void;
}

function Trajeto({ voo, aoEscolher }: TrajetoProps) {
  const { calculoDeTrajeto: trajeto } = voo;
  // Also lets the summary appear during a first calculation, when there is no `trajeto` yet.
  const calculando = useEmCurso(useDoEscopo(TrajetosDeCasaBloc), ['CalcularTrajetoEvent']);
  const { primaria, sobrePrimaria } = usePaleta();
  // One value for the whole render, so the form and `IrAgoraCard` are judged by the same moment.
  const agora = useAgora('minuto');
  // The form depends on this rule alone and not on whether `trajeto` is missing. The rule also
  // gets the time, so its answer may change while the page is open.
  const semTrajeto = podeCalcularTrajeto(voo, agora);
  const mudarAntecedencia = async () => {
    const antecedencia = await abrirSelecionarAntecedencia(voo);
    // Tests the type and not the truth of the value: a lead time of 0 would be sent too, while a
    // dialog closed without a number sends nothing.
    if (typeof antecedencia === 'number') aoEscolher({ antecedencia });
  };
  // During a new calculation the spinner replaces the home icon, but the former duration stays
  // beside it as long as the flight has its `trajeto`. Without a way, the destination falls back
  // to `voo.origem`, the flight's place of departure; the origin has no such fallback, so its
  // field shows nothing. The arrival time and the lead time appear only if `segmentoViagemIda` is
  // set.
  return (
    <Cartao style={estilos.cartao}>
      {(trajeto || calculando) && (
        <View style={estilos.resumo}>
          <View style={[estilos.disco, { backgroundColor: primaria }]}>
            {calculando ? (
              <IndicadorDeCarregamento cor={sobrePrimaria} tamanho={28} />
            ) : (
              icone('home')({ size: 28, color: sobrePrimaria })
            )}
          </View>
          <View style={estilos.textos}>
            <Text role="heading" style={estilos.horario}>
              {textoDoHorarioDoTrajeto(voo)}
            </Text>
            {trajeto && <Text style={estilos.duracao}>{textoDaDuracao(trajeto)}</Text>}
          </View>
        </View>
      )}
      {semTrajeto && (
        <CalculoDeTrajetoForm voo={voo} aoEscolher={(placeIdOrigem) => aoEscolher({ placeIdOrigem })} />
      )}
      <EnderecoDoTrajetoField ponta="origem" endereco={trajeto?.origem.enderecoCompleto} />
      <EnderecoDoTrajetoField ponta="destino" endereco={trajeto?.destino.enderecoCompleto ?? voo.origem} />
      {trajeto?.segmentoViagemIda && (
        <>
          <Dado
            icone="flight-takeoff"
            rotulo="horario_de_chegada_ao_aeroporto"
            valor={trajeto.horaDeChegada.horario.text}
          />
          <View style={estilos.antecedencia}>
            <View style={estilos.textos}>
              <Dado
                icone="hourglass-bottom"
                rotulo="antecedencia_para_chegada_ao_aeroporto"
                valor={`${antecedenciaDe(voo)} min`}
              />
            </View>
            <BotaoDeIcone
              icon={icone('edit')}
              iconColor={primaria}
              accessibilityLabel={translate('mudar_antecedencia')}
              onPress={() => void mudarAntecedencia()}
            />
          </View>
        </>
      )}
      <IrAgoraCard ida={irPeloTrajeto(voo, agora)} />
    </Cartao>
  );
}

/**
 * `disco` is round because its radius of 24 is half its side of 48. `textos` takes the width that
 * is left, which keeps the edit button at the right edge of its row.
 */
const estilos = StyleSheet.create({
  cartao: { gap: 16, padding: 16, borderColor: AppPalette.preto12 },
  resumo: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  disco: { width: 48, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  textos: { flex: 1, gap: 2 },
  horario: { ...estilosDeTexto.headlineSmall, ...fonte(700), lineHeight: 26, color: AppPalette.preto87 },
  duracao: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.textoCinza },
  antecedencia: { flexDirection: 'row', alignItems: 'center' },
});
