/*
 * Answers requests for weather, tips and the trip between home and airport. The weather routes
 * take a city and a date and refuse with a special message when there is no forecast. The trip
 * route finds the order, its flight segment and the home address, decides the direction from the
 * cities, and then derives distance, durations and times from one estimate in kilometres. It reads
 * stored data but changes none.
 */
import { DataHora } from '#/base/DataHora';
import { aeroportos } from '../dados/aeroportos';
import { distancia, duracao, quilometros } from '../dados/caminhos';
import { dicasPara, type Idioma, previsaoPara } from '../dados/clima';
import { enderecos } from '../dados/enderecos';
import { pedidos, segmentosDe } from '../dados/pedidos';
import { comId } from '../nucleo/comId';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado, Recusa, semPermissao } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';
import { podeVerPedido } from './pedidos';

/** The app recognises this message: it means that there are no data for the city, and isn't a failure. */
const semPrevisao = () => new Recusa(400, 'Não há nenhuma previsão para este lugar.');

/**
 * Cuts codes such as `en_GB` to `en`. Any other language, or none, falls back to Portuguese, so
 * the result can index the tips directly.
 */
const idiomaDe = (r: Requisicao): Idioma => {
  const idioma = r.query('idioma')?.slice(0, 2);
  return idioma === 'en' || idioma === 'es' ? idioma : 'pt';
};

const DICAS_DO_TRAJETO: Readonly<Record<Idioma, readonly string[]>> = {
  pt: [
    'Leve um documento com foto.',
    'O trânsito costuma piorar depois das 17h.',
    'O embarque encerra 20 minutos antes da partida.',
  ],
  en: [
    'Take a document with your photo.',
    'Traffic usually gets worse after 5 pm.',
    'Boarding ends 20 minutes before departure.',
  ],
  es: [
    'Lleva un documento con foto.',
    'El tráfico suele empeorar después de las 17 h.',
    'El embarque termina 20 minutos antes de la salida.',
  ],
};

/**
 * `text` is the clock time cut from the ISO form, so `2025-03-05T16:30` gives `16:30`. `value` is
 * `instante` divided by 1000 and rounded.
 */
const horario = (hora: DataHora) => ({
  horario: { text: hora.toJSON().slice(11, 16), value: Math.round(hora.instante / 1000) },
  time_zone: 'America/Sao_Paulo',
});

/** Help on the way: the weather, tips, and when to leave home for a flight. */
export const assistencia: Recurso = ({ rotas, dados }) => {
  // Falls back to the back-end's own clock when no date can be read from the request, which keeps
  // answers repeatable under a fixed clock.
  const quando = (r: Requisicao) => DataHora.ler(r.query('dataParaConsulta') ?? '') ?? dados.agora;

  rotas.get('/api/core.1/expense/climas/PrevisaoProximosDias', ['PrevisaoDoTempo'], (r) => {
    const previsoes = previsaoPara(r.query('cidade') ?? '', quando(r), Number(r.query('qtdDias') ?? 5));
    // No result means an unknown city, and must become this refusal so that the app doesn't report
    // a failure.
    if (!previsoes) throw semPrevisao();
    return previsoes;
  });

  rotas.get('/api/core.1/expense/climas/DicasTempo', ['t'], (r) => {
    const dicas = dicasPara(r.query('cidadeDestino') ?? '', quando(r), idiomaDe(r));
    if (!dicas) throw semPrevisao();
    return dicas;
  });

  // The position in the list serves as the type and also sets the ID: the three tips get 851, 852
  // and 853 with types 0, 1 and 2. Reordering the texts therefore changes their types.
  rotas.get('/api/core.1/DicasDoTrajetoSegmento/:id', ['DicaDoTrajeto'], (r) =>
    DICAS_DO_TRAJETO[idiomaDe(r)].map((Mensagem, TipoDaMensagem) => ({
      ID: 851 + TipoDaMensagem,
      Mensagem,
      Idioma: r.query('idioma') ?? 'pt_BR',
      TipoDaMensagem,
    })),
  );

  rotas.get('/api/core.1/CalculoTrajetoResidenciaParaEmbarque/:id', 'CalculoDeTrajeto', (r) => {
    const pedido = comId(dados.ler(pedidos), r.id());
    if (!podeVerPedido(pedido, r.usuario)) throw semPermissao();
    // Searches among the segments of this order, so a segment must belong to the order in the
    // path.
    const voo = comId(segmentosDe(pedido), Number(r.query('idsegmento')));
    // An origin in the request takes precedence over the user's registered home.
    const lugar = r.query('placeIdOrigem') ?? r.usuario.placeIdResidencia;
    const casa = dados.ler(enderecos).find(({ Place_id }) => Place_id === lugar);

    // For flights from the city of the home, this is the way to the airport. For flights to that city, it is the way
    // home. For all others there is none.
    const naCidade = (codigo: string | undefined) =>
      dados.ler(aeroportos).find((cada) => cada.codigo === codigo && cada.cidade === casa?.Cidade);
    const daPartida = naCidade(voo.codOrigem);
    // The departure is tried first, so a flight that both leaves from and lands in the home city
    // counts as a way to the airport.
    const aeroporto = daPartida ?? naCidade(voo.codDestino);
    if (!casa || !aeroporto) throw naoEncontrado();

    const daCasa = {
      enderecoCompleto: casa.EnderecoCompletoFormatado,
      coordenadas: { latitude: casa.Latitude ?? 0, longitude: casa.Longitude ?? 0 },
      place_id: casa.Place_id,
    };
    const doAeroporto = {
      enderecoCompleto: aeroporto.enderecoCompleto,
      coordenadas: aeroporto,
      place_id: aeroporto.placeIdEndereco,
    };
    const km = quilometros(daCasa.coordenadas, aeroporto);
    // Minutes per kilometre, without and with traffic. For 20 km this gives 32 and 42 minutes.
    const [semTrafego, comTrafego] = [1.6, 2.1].map((ritmo) => Math.round(km * ritmo)) as [number, number];
    const antecedencia = Number(r.query('antecedencia') ?? 120);
    // Counts back from the flight on the way out: for 18:00, with 90 minutes in advance and 42 of
    // traffic, the start is 15:48 and the arrival 16:30. On the way home the start is 30 minutes
    // after landing, or after the flight's start if no end is known.
    const saida = daPartida
      ? voo.dataInicio.mais({ minutos: -antecedencia - comTrafego })
      : (voo.dataFim ?? voo.dataInicio).mais({ minutos: 30 });
    return {
      IDPedido: pedido.id,
      IDSegmento: voo.id,
      distancia: distancia(km),
      duracao: duracao(semTrafego),
      duracaoComTrafego: duracao(comTrafego),
      origem: daPartida ? daCasa : doAeroporto,
      destino: daPartida ? doAeroporto : daCasa,
      horaDeSaida: horario(saida),
      horaDeChegada: horario(saida.mais({ minutos: comTrafego })),
      tipoDeTransporte: 'driving',
      antecedencia,
      tipoTrajeto: daPartida ? 0 : 1,
    };
  });
};
