import {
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
import { EmpresaDoUsuarioLogado } from './empresas';
import { TipoDeServico } from './enumeracoes';
import { comTipoDeServico, lerTipoDeServico, listaDeServicos } from './segmentos';

/** The verdict of one travel policy on a booking. */
export class StatusDePolitica extends modelo('StatusDePolitica', { status: texto() }, { tipo: 62 }) {}

/** An approver of an order, with the token to decide on it. */
export class AutorizacaoDoPedido extends modelo(
  'AutorizacaoDoPedido',
  { idAutorizador: inteiro(), tokenDeAutorizacao: opcional(texto()) },
  { tipo: 107 },
) {}

export class Passageiro extends modelo(
  'Passageiro',
  {
    id: inteiro(),
    nomeCompleto: texto(),
    primeiroNome: texto({ comparado: false }),
    sobrenome: texto(),
  },
  { tipo: 46 },
) {}

const pessoa = { idUsuario: inteiro({ json: 'id' }), nome: texto() };

export class SolicitanteDoPedido extends modelo('SolicitanteDoPedido', pessoa, { tipo: 45 }) {}
export class ConsultorDoPedido extends modelo('ConsultorDoPedido', pessoa, { tipo: 61 }) {}

/** What was booked for an order, at what price and until when. */
export class Reserva extends modelo(
  'Reserva',
  {
    /** Its place among the order's bookings. */
    indice: inteiro(),
    /** The locator, with which the airline finds the booking. */
    codigoDaReserva: opcional(texto({ json: 'codReserva' })),
    codigoSistemaDeReserva: texto({ json: 'codSisRes' }),
    total: real(),
    moedaTarifa: comPadrao(texto({ nada: '' }), 'BRL'),
    cambio: real(),
    status: texto(),
    itens: listaDeServicos('itens'),
    prazo: opcional(dataHora()),
    politicas: opcional(lista(() => StatusDePolitica)),
    /** The deadline no longer counts. */
    prazoIgnorado: opcional(logico()),
    /** Set by the app when it asks for the pending approval again. */
    autorizacaoPendenteReenviada: comPadrao(logico({ json: false }), false),
  },
  { tipo: 14 },
) {}

/** A request for one kind of travel service. */
export class Pedido extends modelo(
  'Pedido',
  {
    id: inteiro(),
    tipoDeServico: enumerado(TipoDeServico, { lerDe: lerTipoDeServico }),
    formaDePagtoCliente: texto({ json: 'formaPagtoCliente' }),
    status: texto(),
    solicitante: registro(() => SolicitanteDoPedido),
    passageiros: lista(() => Passageiro),
    reservas: lista(() => Reserva, { ...comTipoDeServico('reservas'), comparado: false }),
    reservaEscolhida: opcional(registro(() => Reserva, comTipoDeServico('reservaEscolhida'))),
    itensSolicitados: listaDeServicos('itensSolicitados'),
    /** The expense plan it belongs to. */
    idPlano: opcional(inteiro({ nada: 0 })),
    consultor: opcional(registro(() => ConsultorDoPedido)),
    empresa: opcional(registro(() => EmpresaDoUsuarioLogado)),
    dataCriacao: opcional(dataHora()),
    statusAutorizacao: opcional(texto()),
    autorizacoes: comPadrao(
      lista(() => AutorizacaoDoPedido),
      [],
    ),
  },
  { tipo: 10 },
) {}
