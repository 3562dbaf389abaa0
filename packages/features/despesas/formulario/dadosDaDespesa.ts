import { DataHora } from '#/base/DataHora';
import type { Campos } from '#/core/formularios/Formulario';
import { SEM_QUILOMETROS } from '#/features/despesas/dados/semQuilometros';
import { type ArquivoDeImagem, type Despesa, ValorConvertido } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import type { TipoDeItemDePlano } from '#/models/politicas';
import type { ResultadoModal } from '#/ui/dialogos/exibirModal';
import {
  cambioInputFormatter,
  converterValor,
  textoDoCambio,
  textoDoValor,
  valorDeTextoEmReais,
  valorMonetarioInputFormatter,
} from '#/ui/valorMonetario';

/** The values of the form. Amounts are texts, as people type them. */
export interface DadosDaDespesa {
  readonly plano: Plano | undefined;
  readonly nome: string;
  readonly valor: string;
  /** The code of the currency. */
  readonly moeda: string;
  /** The price of one unit in the plan's currency. If it is empty, the back-end converts the amount. */
  readonly cambio: string;
  /** The currency of the plan for which the exchange rate was typed. */
  readonly moedaDoPlano: string;
  readonly periodo: ResultadoModal;
  readonly formaDePagamento: string | undefined;
  /** A new picture of the receipt, which the back-end doesn't have yet. */
  readonly foto: ArquivoDeImagem | undefined;
  readonly tipo: TipoDeItemDePlano | undefined;
}

const MENOR_NOME = 3;
const DIA = 24 * 60 * 60 * 1000;

const diasEntre = (de: DataHora, ate: DataHora): number => Math.trunc((ate.relogio - de.relogio) / DIA);

/** Whether the days of an expense are within those of the plan. The time of day doesn't matter. */
const dentroDaVigencia = (
  { inicio, fim = inicio }: ResultadoModal,
  plano: Pick<Plano, 'inicio' | 'fim'>,
): boolean => diasEntre(plano.inicio, inicio) >= 0 && diasEntre(plano.fim, fim) <= 0;

export const CAMPOS: Campos<DadosDaDespesa> = {
  plano: { rotulo: 'plano' },
  nome: {
    rotulo: 'descricao',
    tipo: 'nome',
    regra: (nome) => (nome.trim().length < MENOR_NOME ? 'descricao_da_despesa_curta' : undefined),
  },
  valor: {
    rotulo: 'valor_da_despesa',
    tipo: 'numero',
    mascara: valorMonetarioInputFormatter,
    regra: (valor) => (valorDeTextoEmReais(valor) > 0 ? undefined : 'pedido_digitacao_valor'),
  },
  moeda: { rotulo: 'moeda_base', noRascunho: true },
  cambio: { rotulo: 'pergunta_valor_cambio', tipo: 'decimal', mascara: cambioInputFormatter },
  moedaDoPlano: { rotulo: 'plano', noRascunho: true },
  periodo: {
    rotulo: 'despesa_data',
    noRascunho: true,
    regra: (periodo, { plano }) =>
      plano && !dentroDaVigencia(periodo, plano) ? 'despesa_fora_da_vigencia' : undefined,
  },
  formaDePagamento: { rotulo: 'forma_de_pagamento', noRascunho: true },
  foto: { rotulo: 'comprovante', noRascunho: true },
  tipo: { rotulo: 'tipo_de_despesa' },
};

export const novaDespesa = (foto?: ArquivoDeImagem): DadosDaDespesa => ({
  plano: undefined,
  nome: '',
  valor: '',
  moeda: '',
  cambio: '',
  moedaDoPlano: '',
  periodo: { inicio: DataHora.agora() },
  formaDePagamento: 'Dinheiro',
  foto,
  tipo: undefined,
});

export const dadosDe = (
  { nome, valor, moeda, cambio, moedaDoPlano, data, dataFim, formaDePagamento, tipo }: Despesa,
  plano: Plano | undefined,
  foto: ArquivoDeImagem | undefined,
): DadosDaDespesa => ({
  plano,
  nome,
  valor: textoDoValor(valor.valorBase),
  moeda: moeda ?? plano?.moeda ?? '',
  cambio: cambio === undefined ? '' : textoDoCambio(cambio),
  moedaDoPlano: moedaDoPlano ?? plano?.moeda ?? '',
  periodo: { inicio: data, ...(dataFim && { fim: dataFim }) },
  formaDePagamento,
  foto,
  tipo,
});

/** Whether the amount must be converted into the plan's currency. */
export const temCambio = ({ moeda, plano }: DadosDaDespesa): boolean => moeda !== plano?.moeda;

export const cambioDe = (dados: DadosDaDespesa): number | undefined =>
  temCambio(dados) ? valorDeTextoEmReais(dados.cambio) || undefined : 1;

/** The price of one unit. Without one, people type the amount itself. */
export const precoDaUnidade = (tipo: TipoDeItemDePlano | undefined): number => tipo?.valorUnitario ?? 1;

/** The amount of the expense. If its type has a price per unit, people type a quantity. */
export function valorDe(dados: DadosDaDespesa): ValorConvertido {
  const valorBase = valorDeTextoEmReais(dados.valor);
  const total = converterValor(valorBase, precoDaUnidade(dados.tipo));
  const cambio = cambioDe(dados);
  return new ValorConvertido({ valorBase, total, totalConvertido: cambio && converterValor(total, cambio) });
}

/**
 * What changes of an expense in which people have touched these fields. All else stays as it is by now: others may have
 * changed it while the form was open. `planoAtual` is the plan in which the expense is.
 */
export function mudancasDe(
  atual: Despesa,
  planoAtual: Plano | undefined,
  valores: DadosDaDespesa,
  tocados: ReadonlySet<string>,
) {
  const { plano, nome, periodo, formaDePagamento, tipo } = valores;
  const tocou = (...nomes: readonly (keyof DadosDaDespesa)[]) => nomes.some((cada) => tocados.has(cada));
  // 60,00 reais would become 60,00 km if others have changed the type: then both are as people saw them.
  const juntos = precoDaUnidade(atual.tipo) !== precoDaUnidade(tipo) && tocou('valor', 'tipo');
  const [mudouValor, mudouTipo] = [juntos || tocou('valor'), juntos || tocou('tipo')];
  const mudouQuantia = mudouValor || tocou('moeda', 'cambio');
  const { moeda, cambio, moedaDoPlano } = valores;
  const quantia: DadosDaDespesa = {
    ...dadosDe(atual, planoAtual, undefined),
    // An amount belongs to the currency and the rate that people saw with it.
    ...(mudouQuantia && { moeda, cambio, moedaDoPlano }),
    ...(mudouValor && { valor: valores.valor }),
    ...(mudouTipo && { tipo }),
    plano,
  };
  // The old rate was for the currency of the other plan. The back-end knows the new one.
  const semCambio = quantia.moedaDoPlano !== plano?.moeda;
  const valor = valorDe(quantia);
  return {
    ...(tocou('nome') && { nome: nome.trim() }),
    ...(tocou('periodo') && { data: periodo.inicio, dataFim: periodo.fim }),
    ...(tocou('formaDePagamento') && { formaDePagamento }),
    ...(mudouTipo && { tipo }),
    ...(juntos && precoDaUnidade(tipo) === 1 && SEM_QUILOMETROS),
    ...((mudouQuantia || semCambio) && {
      moeda: quantia.moeda,
      cambio: semCambio ? undefined : cambioDe(quantia),
      valor: semCambio ? valor.copyWith({ totalConvertido: undefined }) : valor,
    }),
  };
}
