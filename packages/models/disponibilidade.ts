import { DataHora } from '#/base/DataHora';
import { GeneralException } from '#/base/falhas';
import { comHeranca, ehObjeto, numeroDoTexto, type Objeto } from '#/base/leitura';
import {
  comPadrao,
  dataHora,
  dentroDe,
  inteiro,
  lista,
  logico,
  modelo,
  opcional,
  real,
  texto,
} from '#/base/modelo';

/** Records of the search for flights. */

export class AeroportoDisponibilidade extends modelo(
  'AeroportoDisponibilidade',
  { nome: texto(), codAeroporto: texto(), codCidade: texto(), codPais: texto(), estado: opcional(texto()) },
  { tipo: 108 },
) {}

/** "GRU: Guarulhos, SAO, SP (BR)" */
export const descricaoDoAeroporto = (aeroporto: AeroportoDisponibilidade): string => {
  const { nome, codAeroporto, codCidade, codPais, estado } = aeroporto;
  return `${codAeroporto}: ${nome}, ${codCidade}${estado === undefined ? '' : `, ${estado}`} (${codPais})`;
};

/** A login of the booking engine. */
export class UsuarioDoSistemaDeReserva extends modelo('UsuarioDoSistemaDeReserva', {
  id: inteiro(),
  userName: texto(),
  password: texto(),
  reference: inteiro(),
}) {}

/** What the booking engine calls a company. */
export class EmpresaDoSistemaDeReserva extends modelo('EmpresaDoSistemaDeReserva', {
  id: inteiro(),
  idEmpresa: inteiro(),
  codBKO: texto(),
}) {}

/** The logins and companies that a request to the booking engine needs. */
export class DadosDisponibilidadeReservar extends modelo('DadosDisponibilidadeReservar', {
  serviceUsers: comPadrao(
    lista(() => UsuarioDoSistemaDeReserva),
    [],
  ),
  codigosBKOEmpresa: comPadrao(
    lista(() => EmpresaDoSistemaDeReserva),
    [],
  ),
  formasDePagamento: comPadrao(lista(texto()), []),
}) {}

// The engine answers in XML. As an object, an element has its attributes under "@name", its text under "$" and
// its children under their names: one by itself, several as a list.

/** The children of this name at the end of the path; none where the path leads nowhere. */
const lerFilhos =
  (...caminho: readonly string[]) =>
  (elemento: Objeto): readonly unknown[] => {
    const filhos = dentroDe(...caminho)(elemento);
    return Array.isArray(filhos) ? filhos : ehObjeto(filhos) ? [filhos] : [];
  };

const numero = (...caminho: readonly string[]) => ({
  lerDe: (elemento: Objeto) => numeroDoTexto(dentroDe(...caminho)(elemento)),
});

const simOuNao = (...caminho: readonly string[]) =>
  logico({
    lerDe: (elemento) => {
      const valor = String(dentroDe(...caminho)(elemento));
      const indice = ['false', 'true'].indexOf(valor.toLowerCase());
      if (indice < 0) throw new GeneralException(`A string não é válida. Recebido: ${valor}`);
      return indice === 1;
    },
  });

const textoEm = (...caminho: readonly string[]) => texto({ lerDe: dentroDe(...caminho) });

export class TarifaDisponivel extends modelo(
  'TarifaDisponivel',
  {
    descricaoTarifa: textoEm('@DescricaoTarifa'),
    moeda: textoEm('@Moeda'),
    classe: textoEm('@Classe'),
    /** Pieces of luggage included. */
    bagagem: inteiro(numero('@Bagagem')),
    valor: real(numero('$')),
  },
  { tipo: 110 },
) {}

export class VooDisponivel extends modelo(
  'VooDisponivel',
  {
    sistemaReserva: textoEm('SistemaReserva', '$'),
    origem: comPadrao(textoEm('Origem', '$'), ''),
    codOrigem: comPadrao(textoEm('Origem', '@Codigo'), ''),
    dataSaida: dataHora({ lerDe: dentroDe('DataSaida', '$') }),
    destino: comPadrao(textoEm('Destino', '$'), ''),
    codDestino: comPadrao(textoEm('Destino', '@Codigo'), ''),
    dataChegada: dataHora({ lerDe: dentroDe('DataChegada', '$') }),
    duracao: real(numero('Duracao', '$')),
    conexao: simOuNao('Conexao', '$'),
    /** Stops on the way. */
    escalas: inteiro(numero('Escalas', '$')),
    cia: textoEm('Cia', '$'),
    numeroVoo: inteiro(numero('NumeroVoo', '$')),
    cabine: textoEm('Cabine', '$'),
    /** The lowest fare of all trips found with this one. */
    trechoMenorTarifa: real(),
    /** All fares of the same trip. */
    tarifas: lista(() => TarifaDisponivel),
  },
  { tipo: 112 },
) {}

/** One offer for a leg: the flights to take, and their fares. */
export class ViagemDisponivel extends modelo(
  'ViagemDisponivel',
  {
    tarifas: lista(() => TarifaDisponivel, { lerDe: lerFilhos('Tarifas', 'Tarifa') }),
    voos: lista(() => VooDisponivel, {
      lerDe: (viagem, { tarifas }) =>
        comHeranca(lerFilhos('Voos', 'Voo')(viagem), {
          trechoMenorTarifa: viagem['trechoMenorTarifa'],
          tarifas,
        }),
      // Without one of its flights, a connection would pass for another trip, maybe a direct one.
      indivisivel: true,
    }),
  },
  { tipo: 111 },
) {}

/** The trips found for one leg. */
export class DisponibilidadeDeTrecho extends modelo(
  'DisponibilidadeDeTrecho',
  {
    dataDaConsulta: dataHora({ lerDe: () => DataHora.agora().inicioDoDia }),
    roundTrip: simOuNao('@RoundTrip'),
    menorTarifa: real(numero('MenorTarifa', '$')),
    maiorTarifa: real(numero('MaiorTarifa', '$')),
    viagens: lista(() => ViagemDisponivel, {
      lerDe: (trecho, { menorTarifa }) =>
        comHeranca(lerFilhos('Viagens', 'Viagem')(trecho), { trechoMenorTarifa: menorTarifa }),
    }),
  },
  { tipo: 109 },
) {}

/** The flights that somebody looks for. */
export interface BuscaDeVoos {
  readonly origem: AeroportoDisponibilidade;
  readonly destino: AeroportoDisponibilidade;
  readonly dataIda: DataHora;
  /** For a round trip. */
  readonly dataVolta?: DataHora | undefined;
}
