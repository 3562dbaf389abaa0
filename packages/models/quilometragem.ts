import { DataHora } from '#/base/DataHora';
import { paraDouble } from '#/base/leitura';
import {
  type Campo,
  comPadrao,
  dataHora,
  enumerado,
  inteiro,
  lista,
  logico,
  modelo,
  opcional,
  real,
  registro,
  texto,
} from '#/base/modelo';
import { DespesaPorDistanciaRodadaErros } from './enumeracoes';
import { TipoDeItemDePlano } from './politicas';

/** The back-end takes the numbers of a point as texts: "-23.5", "10.0", "null". */
const textoDoReal = (valor: number | undefined): string =>
  valor === undefined ? 'null' : Number.isInteger(valor) ? `${valor}.0` : String(valor);

/** One recorded position. */
export class PontoGps extends modelo(
  'PontoGps',
  {
    latitude: comPadrao(real({ lerDe: ({ latitude }) => paraDouble(latitude) }), 0),
    longitude: comPadrao(real({ lerDe: ({ longitude }) => paraDouble(longitude) }), 0),
    velocidade: opcional(real({ lerDe: ({ velocidade }) => paraDouble(velocidade) })),
    precisao: opcional(real({ lerDe: ({ precisao }) => paraDouble(precisao) })),
  },
  { tipo: 56 },
) {
  override toJson(): Record<string, string> {
    return {
      latitude: textoDoReal(this.latitude),
      longitude: textoDoReal(this.longitude),
      velocidade: textoDoReal(this.velocidade),
      precisao: textoDoReal(this.precisao),
    };
  }
}

export const chaveDoPonto = ({ latitude, longitude, velocidade, precisao }: PontoGps): string =>
  `${latitude} ${longitude} ${velocidade} ${precisao}`;

/** The points without repeats, in the order in which each first came. */
function semRepetidos(pontos: readonly PontoGps[]): readonly PontoGps[] {
  const porChave = new Map<string, PontoGps>();
  for (const ponto of pontos) {
    const chave = chaveDoPonto(ponto);
    if (!porChave.has(chave)) porChave.set(chave, ponto);
  }
  return [...porChave.values()];
}

const pontosDistintos = (): Campo<readonly PontoGps[]> => {
  const pontos = lista(() => PontoGps, { json: 'coordenadas', comparado: false });
  return { ...pontos, deMapa: (valor) => semRepetidos(pontos.deMapa(valor)) };
};

/** A trip recorded by GPS, until the back-end has made an expense of it. */
export class DespesaPorDistanciaRodada extends modelo(
  'DespesaPorDistanciaRodada',
  {
    idDespesaOffline: inteiro(),
    /** In kilometres. */
    distancia: comPadrao(real({ json: 'distanciaEmKm' }), 0),
    pontos: pontosDistintos(),
    dataInicial: comPadrao(dataHora({ json: 'dataInicio' }), DataHora.de(2022)),
    dataFinal: opcional(dataHora({ json: 'dataFim' })),
    enderecoInicial: texto(),
    enderecoFinal: opcional(texto()),
    tipoDeDespesa: opcional(registro(() => TipoDeItemDePlano)),
    /** Why the last send failed. */
    motivoFalhaDeSincronizacao: opcional(
      enumerado(DespesaPorDistanciaRodadaErros, { json: false, comparado: false }),
    ),
  },
  { tipo: 57 },
) {
  comPontos(novos: readonly PontoGps[]): DespesaPorDistanciaRodada {
    return this.copyWith({ pontos: semRepetidos([...this.pontos, ...novos]) });
  }

  /** The order of the points doesn't count. */
  override igualA(outro: unknown): boolean {
    if (!(outro instanceof DespesaPorDistanciaRodada) || !super.igualA(outro)) return false;
    const chaves = new Set(outro.pontos.map(chaveDoPonto));
    return (
      chaves.size === this.pontos.length && this.pontos.every((ponto) => chaves.has(chaveDoPonto(ponto)))
    );
  }
}

/** A point of the trip that is being recorded. When the trip ends, its points are copied into it. */
export class PontoDoTrajeto extends modelo(
  'PontoDoTrajeto',
  { idDespesaOffline: inteiro(), momento: dataHora(), ponto: registro(() => PontoGps) },
  { tipo: 117 },
) {}

/** The expense type that the user chose for recorded trips. */
export class ConfiguracaoDeDespesaPorDistanciaRodada extends modelo(
  'ConfiguracaoDeDespesaPorDistanciaRodada',
  {
    tipoDeDespesaSelecionadaPeloUsuario: logico(),
    tipoDeItemDePlanoParaDespesaPorDistanciaRodada: opcional(registro(() => TipoDeItemDePlano)),
  },
  { tipo: 70 },
) {}
