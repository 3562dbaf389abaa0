/*
 * Supplies what the app needs to search for flights, then plays the booking engine that it
 * searches. The JSON routes give the engine's settings and the airports. The SOAP routes open a
 * session with a user and password, and then accept searches that carry its SessionID and a known
 * company code. Each SOAP body is parsed, checked against a notation and answered in an envelope,
 * in which refusals travel as ordinary results.
 */
import { XMLBuilder, XMLParser } from 'fast-xml-parser';
import {
  aeroportosDaBusca,
  dadosDoMotor,
  sessoesDoMotor,
  type ViagemDoDia,
  viagensEntre,
} from '../dados/disponibilidade';
import { contem } from '../nucleo/contem';
import type { Forma, Valor } from '../nucleo/formas';
import { ErroDeForma, lerJson } from '../nucleo/json';
import type { Requisicao } from '../nucleo/Requisicao';
import { Recusa } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

/**
 * Values stay text, so that a code such as "007" keeps its zeros and the notation decides on the
 * types. The parser yields a list only for repeated elements, so a search with a single leg needs
 * `isArray` to match the list in the notation.
 */
const leitor = new XMLParser({ parseTagValue: false, isArray: (nome) => nome === 'res:Solicitacoes' });
/**
 * Keys that start with `@` become attributes and `$` becomes the text of an element. Without the
 * last option, an attribute that is true would be written as a bare name, without its value.
 */
const escritor = new XMLBuilder({
  ignoreAttributes: false,
  attributeNamePrefix: '@',
  textNodeName: '$',
  suppressBooleanAttributes: false,
});

/** Reads an XML body according to a notation, in which elements have their prefix and name. */
async function corpoXml<const F extends Forma>(r: Requisicao, forma: F): Promise<Valor<F>> {
  try {
    return lerJson(forma, leitor.parse(await r.c.req.text()));
  } catch (erro) {
    // Only a body that doesn't fit the notation becomes a 400. Other errors pass on unchanged.
    if (erro instanceof ErroDeForma) throw new Recusa(400, `Requisição inválida: ${erro.message}.`);
    throw erro;
  }
}

/**
 * The operation names both wrappers: `Consultar` gives `ConsultarResponse` around
 * `ConsultarResult`. The status is 200 even when the result is a refusal, so a client must look
 * for `Erros`.
 */
const responder = (r: Requisicao, operacao: string, resultado: object): Response => {
  const xml = escritor.build({
    '?xml': { '@version': '1.0', '@encoding': 'utf-8' },
    'soap:Envelope': {
      '@xmlns:soap': 'http://schemas.xmlsoap.org/soap/envelope/',
      'soap:Body': { [`${operacao}Response`]: { [`${operacao}Result`]: resultado } },
    },
  });
  return r.c.body(xml, 200, { 'content-type': 'text/xml; charset=utf-8' });
};

const recusa = (CodErro: number, Mensagem: string) => ({ Erros: { Erro: { CodErro, Mensagem } } });

/**
 * Matched to the fares by position, so the fares of a trip must come in this order, and a fourth
 * one would have no name.
 */
const NOMES_DAS_TARIFAS = ['Light', 'Plus', 'Max'];

/**
 * Needs at least one trip with a fare: `Math.min` of nothing is Infinity. The search drops empty
 * legs before it calls this.
 */
const trecho = (viagens: readonly ViagemDoDia[], idaEVolta: boolean) => {
  const precos = viagens.flatMap(({ tarifas }) => tarifas);
  return {
    '@RoundTrip': idaEVolta,
    MenorTarifa: Math.min(...precos).toFixed(2),
    MaiorTarifa: Math.max(...precos).toFixed(2),
    Viagens: { Viagem: viagens.map(viagem) },
  };
};

const viagem = ({ tarifas, voos }: ViagemDoDia) => ({
  Tarifas: {
    Tarifa: tarifas.map((preco, i) => ({
      '@DescricaoTarifa': NOMES_DAS_TARIFAS[i],
      '@Moeda': 'BRL',
      '@Classe': 'Y',
      '@Bagagem': i,
      $: preco.toFixed(2),
    })),
  },
  Voos: {
    Voo: voos.map(({ cia, numero, origem, destino, saida, chegada, minutos }) => ({
      SistemaReserva: cia,
      Origem: { '@Codigo': origem.codigo, $: origem.cidade },
      DataSaida: saida.toJSON(),
      Destino: { '@Codigo': destino.codigo, $: destino.cidade },
      DataChegada: chegada.toJSON(),
      Duracao: minutos,
      Conexao: voos.length > 1,
      Escalas: 0,
      Cia: cia,
      NumeroVoo: numero,
      Cabine: 'Economica',
    })),
  },
});

/** The search for flights. The second half of these routes is the booking engine, which speaks SOAP. */
export const disponibilidade: Recurso = ({ rotas, dados }) => {
  rotas.get(
    '/api.travel/api/DadosDisponibilidadeReservar/Mobile',
    {
      serviceUsers: [{ id: 'i', userName: 't', password: 't', reference: 'i' }],
      codigosBKOEmpresa: [{ id: 'i', idEmpresa: 'i', codBKO: 't' }],
      formasDePagamento: ['t'],
    },
    (r) => {
      // The full list of company codes is taken out of the spread, so that only the codes of the
      // user's own company are sent.
      const { codigosBKOEmpresa, ...resto } = dados.ler(dadosDoMotor);
      const daEmpresa = codigosBKOEmpresa.filter(({ idEmpresa }) => idEmpresa === r.usuario.empresa.id);
      return { ...resto, codigosBKOEmpresa: daEmpresa };
    },
  );

  // Code, city code and name are joined into one text, so the search may match any of them.
  rotas.get(
    '/api.travel/api/Aeroportos',
    [{ nome: 't', codAeroporto: 't', codCidade: 't', codPais: 't', 'estado?': 't' }],
    (r) =>
      dados
        .ler(aeroportosDaBusca)
        .filter(({ nome, codAeroporto, codCidade }) =>
          contem(`${codAeroporto} ${codCidade} ${nome}`, r.query('busca')),
        ),
  );

  rotas.post('/1.21/autenticacao.asmx', async (r) => {
    const login = { 'res:Usuario': 't', 'res:Senha': 't' } as const;
    // The parser keeps namespace prefixes, so they are part of the keys. This operation expects
    // `soapenv:`, while the search below expects `soap:`.
    const corpo = await corpoXml(r, {
      'soapenv:Envelope': { 'soapenv:Body': { 'res:Autenticar': { 'res:AutenticarRQ': login } } },
    });
    const pedido = corpo['soapenv:Envelope']['soapenv:Body']['res:Autenticar']['res:AutenticarRQ'];
    const SessionID = dados.ler(sessoesDoMotor).abrir(pedido['res:Usuario'], pedido['res:Senha']);
    return responder(r, 'Autenticar', SessionID ? { SessionID } : recusa(10, 'Usuário ou senha inválidos'));
  });

  rotas.post('/1.21/ReservaAereo.asmx', async (r) => {
    // `FaixaDeHorario` has no prefix, unlike its neighbours. It is read but doesn't narrow the
    // search.
    const solicitacao = {
      'res:Data': 'dt',
      'res:CodigoIataOrigem': 't',
      'res:CodigoIataDestino': 't',
      FaixaDeHorario: 't',
    } as const;
    const consulta = {
      'res:SessionID': 't',
      'res:Passageiros': { 'res:ID': 't' },
      'res:CodBKOEmpresa': 't',
      'res:CodBKOEmpresaFaturada': 't',
      'res:IDUsuario': 't',
      'res:Solicitacoes': [{ 'res:Solicitacao': solicitacao }],
      'res:TipoDeVoo': 't',
      'res:TipoDeBusca': 't',
    } as const;
    const corpo = await corpoXml(r, {
      'soap:Envelope': { 'soap:Body': { 'res:Consultar': { 'res:Request': consulta } } },
    });
    const pedido = corpo['soap:Envelope']['soap:Body']['res:Consultar']['res:Request'];

    // The session is checked before the company, so a request that fails on both gets error 20.
    if (!dados.ler(sessoesDoMotor).conhece(pedido['res:SessionID'])) {
      return responder(r, 'Consultar', recusa(20, 'Sessão inválida'));
    }
    const { codigosBKOEmpresa } = dados.ler(dadosDoMotor);
    if (!codigosBKOEmpresa.some(({ codBKO }) => codBKO === pedido['res:CodBKOEmpresa'])) {
      return responder(r, 'Consultar', recusa(30, 'Empresa desconhecida'));
    }

    const solicitacoes = pedido['res:Solicitacoes'].map((cada) => cada['res:Solicitacao']);
    const trechos = solicitacoes
      .map((cada) =>
        dados.ler(viagensEntre)(
          cada['res:CodigoIataOrigem'],
          cada['res:CodigoIataDestino'],
          cada['res:Data'],
        ),
      )
      .filter((viagens) => viagens.length > 0)
      .map((viagens) => trecho(viagens, solicitacoes.length > 1));
    return responder(r, 'Consultar', { Trechos: { Trecho: trechos } });
  });
};
