/*
 * Turns a violated policy into lines of text, some with a value and a target for a tap, and leaves
 * the drawing to the caller. Policies of bookings are explained by their requirement, the lowest
 * fare and the order; those of the plan by a rule chosen from their type, followed by their
 * requirement. The helpers return an empty array when they have nothing to say, so their results
 * can simply be joined. The order of joining is the order on the screen.
 */
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { tipoDaPolitica } from '#/features/planos/dados/politicasDasReservas';
import type { TipoDePolitica } from '#/models/enumeracoes';
import type { PoliticaAplicada, PoliticaDoPlano } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { capitalizar, formatarNumero } from '#/ui/formatadores';

export interface Linha {
  readonly texto: string;
  /**
   * Text that is ready to show, with its unit or currency. Without it the line is just `texto`.
   */
  readonly valor?: string;
  /** Whether the line says what is wrong. Otherwise it says what is required. */
  readonly falha?: boolean;
  /** What a tap on the value opens. */
  readonly abre?: 'plano' | 'termos';
}

/** The lines that explain a violated policy: what it requires, and what is wrong. */
export function linhasDaPolitica(politica: PoliticaAplicada, moeda: string): readonly Linha[] {
  if (politica.status !== 'Violada') return [];
  return politica instanceof PoliticaDaReserva
    ? [...exigencia(politica), ...menorTarifa(politica, moeda), ...pedido(politica)]
    : [...regra(politica, moeda), ...exigencia(politica)];
}

const falha = (chave: ChaveDeTraducao): Linha => ({ texto: translate(chave), falha: true });

/** The requirements of policies that have no value to compare. */
const EXIGENCIAS: Readonly<Partial<Record<TipoDePolitica, ChaveDeTraducao>>> = {
  MenorTarifa: 'requer_escolha_menor_tarifa',
  CiaPreferencial: 'companhia_aerea_preferencial',
  SelecionarCia: 'busca_requer_todas_cias_aereas',
  Remarcacao: 'permite_remarcacao_de_pedido',
  PoliticaQuantidadeMinimaDeItens: 'requer_quantidade_minima_de_reservas',
  SelecaoDeReservaEscolhidaCriadaPelaAgencia: 'requer_selecao_de_reserva_criada_pela_agencia',
};

/**
 * Gives one line at most. Types that aren't in `EXIGENCIAS` give none, so it can run for each
 * violated policy of either kind.
 */
function exigencia(politica: PoliticaAplicada): readonly Linha[] {
  const { valor } = politica;
  const tipo = tipoDaPolitica(politica);
  if (valor === undefined) return [];
  // Here the value is a number of days and not a yes or no, so it is handled before the table.
  if (tipo === 'AntecedenciaMinima') {
    return [{ texto: capitalizar(translate('politica_antecedencia_minima_titulo')), valor: emDias(valor) }];
  }
  const chave = EXIGENCIAS[tipo];
  // The value may be a number or a boolean: 1 and true mean yes, anything else, such as 0 or
  // false, means no.
  const resposta = valor === 1 || valor === true ? 'sim' : 'nao';
  return chave ? [{ texto: translate(chave), valor: capitalizar(translate(resposta)) }] : [];
}

/**
 * Adds the lowest fare to a 'MenorTarifa' policy if it is known. The fare's own currency comes
 * first, and the plan's steps in when that is undefined. The currency is put right before the
 * number, without a space.
 */
function menorTarifa(politica: PoliticaDaReserva, moeda: string): readonly Linha[] {
  const { valorMenorTarifa, moedaMenorTarifa = moeda } = politica;
  if (valorMenorTarifa === undefined || tipoDaPolitica(politica) !== 'MenorTarifa') return [];
  const texto = capitalizar(translate('politica_menor_tarifa_titulo'));
  return [{ texto, valor: moedaMenorTarifa + formatarNumero(valorMenorTarifa), falha: true }];
}

const pedido = ({ idViagem }: PoliticaDaReserva): readonly Linha[] =>
  idViagem === undefined ? [] : [{ texto: translate('pedido'), valor: String(idViagem) }];

/**
 * `Number` lets the text '1' count as one too: 1 takes the singular, while 0 and 2 take the
 * plural.
 */
const emDias = (quantos: unknown): string =>
  `${quantos} ${translate(Number(quantos) === 1 ? 'dia' : 'dias')}`;
const emPlanos = (quantos: number | string): string =>
  `${quantos} ${translate(Number(quantos) === 1 ? 'plano' : 'planos').toLowerCase()}`;

/**
 * None of the types named here has an entry in `EXIGENCIAS`, so `exigencia` doesn't add a second
 * explanation. The types that do have one fall to the default and get their line there.
 */
function regra(politica: PoliticaDoPlano, moeda: string): readonly Linha[] {
  switch (tipoDaPolitica(politica)) {
    case 'PoliticaPlanoDuplicadoPorPeriodo':
      return [falha('existe_um_plano_em_aberto_no_periodo'), ...outroPlano(politica)];
    case 'PoliticaPlanoAdiantamentoEmAberto':
    case 'PoliticaPlanoAdiantamentoPlanoEmAberto':
    case 'PoliticaPlanoAdiantamentoEmAbertoReembolsavel':
      return [falha('existe_plano_com_adiantamento_pendente'), ...outroPlano(politica)];
    case 'PoliticaPlanejamento':
    case 'PoliticaDespesa':
      return [...limites(politica, moeda), ...infracao(politica)];
    case 'PoliticaPlanoLimitePrestacaoDeContas':
      return comparacao(politica, 'limite_de_dias_permitido', 'dias_passados_para_este_plano', emDias);
    case 'PoliticaPlanoMaximoPlanosAbertosPorUsuario':
      return comparacao(politica, 'planos_abertos_permitidos', 'planos_abertos_para_usuário', emPlanos);
    default:
      return [];
  }
}

/**
 * The number of the other plan becomes a link because of `abre`. Without a reference the whole
 * line is left out, and the message before it stands alone.
 */
const outroPlano = ({ planoReferencia }: PoliticaDoPlano): readonly Linha[] =>
  planoReferencia === undefined
    ? []
    : [{ ...falha('plano_violador'), valor: String(planoReferencia), abre: 'plano' }];

/** The allowed value, and that of the plan. */
function comparacao(
  { valor, valorPlano }: PoliticaDoPlano,
  permitido: ChaveDeTraducao,
  atual: ChaveDeTraducao,
  escrever: (quantos: number | string) => string,
): readonly Linha[] {
  // The two lines don't depend on each other, so either may be missing. A limit of 30.5 is written
  // as 30, while the value of the plan is written as it comes.
  const linhas: Linha[] = [];
  if (valor !== undefined) linhas.push({ texto: translate(permitido), valor: escrever(Math.trunc(valor)) });
  if (valorPlano !== undefined) linhas.push({ ...falha(atual), valor: escrever(valorPlano) });
  return linhas;
}

const PERIODICIDADES = new Map<string, ChaveDeTraducao>([
  ['PorOcorrencia', 'por_ocorrencia'],
  ['PorTotalDiario', 'por_total_diario'],
  ['PorMediaDiaria', 'por_media_diaria'],
]);

function limites(politica: PoliticaDoPlano, moedaDoPlano: string): readonly Linha[] {
  // The plan's currency is used only when the policy has none.
  const { valor, moeda = moedaDoPlano, periodicidade, tipoLimiteOcorrencias } = politica;
  const linhas: Linha[] = [];
  // An amount is shown only together with its period. If the period has no entry in
  // `PERIODICIDADES`, the amount stands alone and `trimEnd` takes off the space left behind it.
  if (valor !== undefined && periodicidade !== undefined) {
    const chave = PERIODICIDADES.get(periodicidade);
    linhas.push({ texto: `${moeda}${formatarNumero(valor)} ${chave ? translate(chave) : ''}`.trimEnd() });
  }
  if (politica.minimoDeOcorrencias === undefined || tipoLimiteOcorrencias === undefined) return linhas;
  // Starts with a space because it is appended to a finished sentence. Anything but 'PorDia' is
  // written as per plan.
  const por = ` ${translate(tipoLimiteOcorrencias === 'PorDia' ? 'por_dia' : 'por_plano')}`;
  // Skips a limit that is undefined, but 0 still gets a line. The unit is left out for the last
  // two limits, which aren't counted per day or plan.
  const limitar = (chave: ChaveDeTraducao, quantos: number | undefined, unidade = '') => {
    if (quantos === undefined) return;
    linhas.push({ texto: preencherParametros(translate(chave), [String(quantos)]) + unidade });
  };
  limitar('minimo_de_ocorrencias', politica.minimoDeOcorrencias, por);
  limitar('maximo_de_ocorrencias', politica.limiteDeOcorrencias, por);
  limitar('periodo_minimo_do_plano', politica.periodoMinimoDoPlano);
  limitar('antecedencia_minima_para_solicitacao', politica.antecedenciaMinimaParaSolicitacao);
  return linhas;
}

/**
 * Keyed by `regraViolada`. A rule without an entry gives no line, apart from the one for forbidden
 * items, which `infracao` builds itself.
 */
const INFRACOES = new Map<string, ChaveDeTraducao>([
  ['Valor', 'valor_limite_excedido'],
  ['LimiteDeOcorrencias', 'limite_de_ocorrencias_excedido'],
  ['MinimoDeOcorrencias', 'minimo_de_ocorrencias_nao_atingido'],
  ['PeriodoMinimoDoPlano', 'periodo_abaixo_minimo_plano'],
  ['ComprovanteObrigatorio', 'comprovante_obrigatorio_nao_inserido'],
  ['RequerAdiantamentoPrevio', 'requer_adiantamento_previo'],
  ['AntecedenciaMinimaParaSolicitacao', 'antecedencia_minima_para_solicitacao_ultrapassada'],
  ['MargemPorcentagemValorReferencia', 'margem_porcentagem_valor_referencia_excedido'],
  ['MargemPorcentagemValorAdicional', 'margem_porcentagem_valor_adicional_excedido'],
  ['ValidarComprovanteDuplicado', 'validar_comprovante_duplicado'],
]);

function infracao(politica: PoliticaDoPlano): readonly Linha[] {
  const { regraViolada = '', itensPoliticaViolada = [] } = politica;
  const chave = INFRACOES.get(regraViolada);
  if (chave) return [falha(chave)];
  if (regraViolada !== 'ValidarItensNaoPermitidosNosComprovantes') return [];
  const possui = falha('possui_itens_nao_permitidos_no_comprovante');
  // Violated items without a value are dropped here, so there may be fewer groups than items.
  const grupos = itensPoliticaViolada.flatMap(({ valorViolado }) => valorViolado ?? []);
  // The first line links to the words if some were found. One item with the group 'A' then gives a
  // single line, the label followed by 'A'. Two items with 'A' and 'B' give a heading and a line
  // for each. The number of items decides, not the number of groups.
  return [
    politica.temTermosEncontrados
      ? { ...possui, valor: translate('ver_palavras_encontradas'), abre: 'termos' }
      : possui,
    ...(itensPoliticaViolada.length > 1
      ? [falha('grupos_violados'), ...grupos.map((texto) => ({ texto, falha: true }))]
      : grupos.map((grupo) => ({ texto: `${translate('grupo_violado')} ${grupo}`, falha: true }))),
  ];
}
