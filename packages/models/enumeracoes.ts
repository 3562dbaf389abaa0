/*
 * Declares sets of allowed names and turns what back-ends send into their members. Each set is
 * exported twice under one name, as a value that holds the members in order and as a type derived
 * from that value. Text goes through a reader that searches the members, and the readers differ on
 * purpose-relevant points: bank accounts need the exact spelling, service kinds and approval flows
 * ignore letter case, and only flows have a fallback instead of an exception. Message kinds arrive
 * as numbers and use a separate table, not the set's own order.
 */
import { enumeracao, type MembroDe } from '#/base/enumeracao';
import { GeneralException } from '#/base/falhas';

/** The product's closed sets. The store keeps a member's place: add new members at the end. */

export const StatusAutenticacao = enumeracao(
  'StatusAutenticacao',
  'desconhecido',
  'autenticado',
  'naoAutenticado',
);
/**
 * Shares its name with the constant above. TypeScript keeps types and values apart, so one import
 * brings both.
 */
export type StatusAutenticacao = MembroDe<typeof StatusAutenticacao>;

export const AppStatus = enumeracao(
  'AppStatus',
  'inicial',
  'carregado',
  'naoCarregado',
  'naoSincronizado',
  'erroAoCarregar',
  'deveAlterarSenha',
  'salvaUltimoAcesso',
  'usuarioAtualizado',
  'licenciadoAlterado',
);
export type AppStatus = MembroDe<typeof AppStatus>;

export const TipoContaBancaria = enumeracao(
  'TipoContaBancaria',
  'ContaCorrente',
  'ContaFacil',
  'ContaPoupanca',
);
export type TipoContaBancaria = MembroDe<typeof TipoContaBancaria>;

/**
 * Letter case counts here, unlike in tipoDeServicoDoTexto: "ContaCorrente" is found, while
 * "contacorrente" throws.
 */
export function tipoContaBancariaDoTexto(texto: string): TipoContaBancaria {
  const tipo = TipoContaBancaria.membros.find((membro) => membro === texto);
  // Member names are non-empty strings, so a falsy result can only mean that nothing matched.
  if (!tipo) throw new GeneralException(`${texto} não é um tipo de conta bancária`);
  return tipo;
}

/**
 * Places run from Aereo at 0 to Rodoviario at 4. A stored order holds this place, for example 3
 * for Seguro, so a changed order here would turn stored orders into another kind.
 */
export const TipoDeServico = enumeracao('TipoDeServico', 'Aereo', 'Hotel', 'Carro', 'Seguro', 'Rodoviario');
export type TipoDeServico = MembroDe<typeof TipoDeServico>;

/** Back-ends write the kind of service in any letter case. */
export function tipoDeServicoDoTexto(texto: string): TipoDeServico {
  // Both sides are lowered only for the comparison. The result keeps the member's own spelling, so
  // "AEREO" and "aereo" both give "Aereo".
  const tipo = TipoDeServico.membros.find((membro) => membro.toLowerCase() === texto.toLowerCase());
  if (!tipo) throw new GeneralException(`${texto} não é um tipo de serviço`);
  return tipo;
}

export const EventoDeNotificacao = enumeracao(
  'EventoDeNotificacao',
  'Autorizacao',
  'Conferencia',
  'MensagemGrupoPedido',
  'MostrarProgresso',
  'DespesaComprovanteAdicionada',
  'DespesaComComprovante',
  'IrAoAeroportoAction',
);
export type EventoDeNotificacao = MembroDe<typeof EventoDeNotificacao>;

export const TipoEvento = enumeracao(
  'TipoEvento',
  'EventoDeItemDePlano',
  'EventoDeAutorizacao',
  'EventoDeServico',
  'EventoDeReserva',
  'EventoDeCorridaDeTaxi',
  'EventoDePagamento',
  'EventoDeDevolucao',
  'EventoDeDespesaOffline',
  'EventoDeDespesaComprovante',
  'EventoDeConferencia',
  'EventoDeAusenciaDeAutorizacoes',
  'EventoDeCarregamentoParcial',
  'EventoDeCarregamentoCompleto',
  'EventoDeDespesaPorKm',
);
export type TipoEvento = MembroDe<typeof TipoEvento>;

/**
 * A new member goes after the last one and also needs an entry in tituloDaPolitica: that record is
 * typed over this set, so it does not compile while a title is absent.
 */
export const TipoDePolitica = enumeracao(
  'TipoDePolitica',
  'PoliticaPlanoDuplicadoPorPeriodo',
  'PoliticaPlanoAdiantamentoEmAberto',
  'PoliticaPlanoAdiantamentoPlanoEmAberto',
  'PoliticaPlanoAdiantamentoEmAbertoReembolsavel',
  'PoliticaPlanejamento',
  'PoliticaDespesa',
  'PoliticaPlanoLimitePrestacaoDeContas',
  'PoliticaPlanoMaximoPlanosAbertosPorUsuario',
  'MenorTarifa',
  'AntecedenciaMinima',
  'CiaPreferencial',
  'SelecionarCia',
  'Remarcacao',
  'PoliticaQuantidadeMinimaDeItens',
  'SelecaoDeReservaEscolhidaCriadaPelaAgencia',
  'PoliticaNotificaPrestacaoDeContaGestor',
  'PoliticaNotificaPrestacaoDeContaDias',
);
export type TipoDePolitica = MembroDe<typeof TipoDePolitica>;

/** The translation key of each policy's title. */
export const tituloDaPolitica: Readonly<Record<TipoDePolitica, string>> = {
  PoliticaPlanoDuplicadoPorPeriodo: 'politica_plano_duplicado_por_periodo_titulo',
  PoliticaPlanoAdiantamentoEmAberto: 'politica_plano_adiantamento_em_aberto_titulo',
  PoliticaPlanoAdiantamentoPlanoEmAberto: 'politica_plano_adiantamento_plano_em_aberto_titulo',
  PoliticaPlanoAdiantamentoEmAbertoReembolsavel: 'politica_plano_adiantamento_em_aberto_reembolsavel_titulo',
  PoliticaPlanejamento: 'politica_planejamento_titulo',
  PoliticaDespesa: 'politica_despesa_titulo',
  PoliticaPlanoLimitePrestacaoDeContas: 'politica_plano_limite_prestacao_de_contas_titulo',
  PoliticaPlanoMaximoPlanosAbertosPorUsuario: 'politica_plano_maximo_planos_abertos_por_usuario_titulo',
  MenorTarifa: 'politica_menor_tarifa_titulo',
  AntecedenciaMinima: 'politica_antecedencia_minima_titulo',
  CiaPreferencial: 'politica_cia_preferencial_titulo',
  SelecionarCia: 'politica_selecionar_cia_titulo',
  Remarcacao: 'politica_remarcacao_titulo',
  PoliticaQuantidadeMinimaDeItens: 'politica_quantidade_minima_de_itens_titulo',
  SelecaoDeReservaEscolhidaCriadaPelaAgencia:
    'politica_selecao_de_reserva_escolhida_criada_pela_agencia_titulo',
  PoliticaNotificaPrestacaoDeContaGestor: 'politica_notifica_prestacao_de_conta_gestor_titulo',
  PoliticaNotificaPrestacaoDeContaDias: 'politica_notifica_prestacao_de_conta_dias_titulo',
};

export const DespesaPorDistanciaRodadaErros = enumeracao(
  'DespesaPorDistanciaRodadaErros',
  'NaoExistePlanoValidoParaCriarDespesaPorKm',
  'FalhaNaCriacaoDoMapaDaDespesa',
  'FalhaAoCriarDespesa',
);
export type DespesaPorDistanciaRodadaErros = MembroDe<typeof DespesaPorDistanciaRodadaErros>;

/**
 * Personalizado is a real member as well as the fallback of modoFluxoAutorizacaoDoTexto, so the
 * result does not tell whether the text named it or was simply unknown.
 */
export const ModoFluxoAutorizacao = enumeracao(
  'ModoFluxoAutorizacao',
  'MapaDeAutorizacao',
  'Paralela',
  'Personalizado',
);
export type ModoFluxoAutorizacao = MembroDe<typeof ModoFluxoAutorizacao>;

/** "Personalizado" for every other name: companies invent names for flows of their own. */
export const modoFluxoAutorizacaoDoTexto = (texto: string): ModoFluxoAutorizacao =>
  ModoFluxoAutorizacao.membros.find((modo) => modo.toLowerCase() === texto.toLowerCase()) ?? 'Personalizado';

/**
 * These places are not the back-end's numbers: place 0 is Embarque, while the back-end's 0 is
 * Fixa. Numbers from the back-end must go through tipoDaMensagemDoNumero, because porIndice would
 * give another member.
 */
export const TipoDaMensagem = enumeracao('TipoDaMensagem', 'Embarque', 'Fixa', 'Transito');
export type TipoDaMensagem = MembroDe<typeof TipoDaMensagem>;

/** For tips about a route, which the back-end numbers from 0. */
export const tipoDaMensagemDoNumero = (numero: number): TipoDaMensagem | undefined =>
  (['Fixa', 'Transito', 'Embarque'] as const)[numero];
