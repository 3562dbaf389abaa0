import {
  type Classe,
  dataHora,
  inteiro,
  lista,
  modelo,
  opcional,
  real,
  registro,
  texto,
} from '#/base/modelo';
import { Comprovante, Despesa, ItemDePlanejamento } from './despesas';
import { UsuarioExpense } from './usuarios';

/** What payments and returns have in common. */
const acerto = {
  valor: real(),
  moeda: texto(),
  status: texto(),
  referencia: opcional(texto()),
  dataPagamento: opcional(dataHora()),
  comprovante: opcional(registro((): Classe<Comprovante> => Comprovante)),
  /** The plan, its expenses and its planned items. Only there if the record was read as part of its plan. */
  idPlano: opcional(inteiro({ json: false })),
  despesas: opcional(lista((): Classe<Despesa> => Despesa, { json: false })),
  planejamento: opcional(lista((): Classe<ItemDePlanejamento> => ItemDePlanejamento, { json: false })),
};

/** Money that the company pays: a refund ("Reembolso") or an advance ("Adiantamento"). */
export class Pagamento extends modelo(
  'Pagamento',
  { id: inteiro(), tipo: texto(), ...acerto },
  { tipo: 50 },
) {
  /** A payment without a date equals only itself: it may have been settled since it was read. */
  override igualA(outro: unknown): boolean {
    return this === outro || (this.dataPagamento !== undefined && super.igualA(outro));
  }

  /** The expenses that it settles. */
  get itensDoPagamento(): readonly Despesa[] {
    return this.tipo === 'Reembolso' ? reembolsaveis(this) : [];
  }

  /** The planned items that it settles. */
  get planejamentoDoPagamento(): readonly ItemDePlanejamento[] {
    if (this.tipo === 'Reembolso') return adiantados(this);
    if (this.tipo === 'Adiantamento')
      return adiantados(this).filter((item) => item.pagamento?.id === this.id);
    return [];
  }
}

/** Money that the beneficiary gives back. */
export class Devolucao extends modelo('Devolucao', { id: inteiro(), ...acerto }, { tipo: 51 }) {
  get itensDoPagamento(): readonly Despesa[] {
    return reembolsaveis(this);
  }

  get planejamentoDoPagamento(): readonly ItemDePlanejamento[] {
    return adiantados(this);
  }
}

/** A payment or a return. One of each may have the same id. */
export type Acerto = Pagamento | Devolucao;

/** What people can change in a payment or return. */
export type MudancaDoAcerto = Partial<Pick<Acerto, 'status' | 'dataPagamento' | 'comprovante'>>;

/** Whether it still has to be settled. Scheduled payments count, too. */
export const estaPendente = ({ status }: Acerto): boolean => status !== 'Pago' && status !== 'Cancelado';

const reembolsaveis = ({ despesas = [] }: Acerto): readonly Despesa[] =>
  despesas.filter((despesa) => despesa.reembolsavel);

const adiantados = ({ planejamento = [] }: Acerto): readonly ItemDePlanejamento[] =>
  planejamento.filter((item) => item.adiantamentoPago);

/** A plan with payments and returns still to be settled. */
export class PlanoPendenteParaPagamento extends modelo(
  'PlanoPendenteParaPagamento',
  {
    id: inteiro(),
    favorecido: registro(() => UsuarioExpense),
    pagamentos: lista(() => Pagamento),
    devolucoes: lista(() => Devolucao),
  },
  { tipo: 58 },
) {
  /** What is still to be settled: payments before returns. */
  get pendentes(): readonly Acerto[] {
    return [...this.pagamentos, ...this.devolucoes].filter(estaPendente);
  }

  /** The plan's own version of this payment or return. */
  acerto(qual: Acerto): Acerto | undefined {
    const todos = qual instanceof Pagamento ? this.pagamentos : this.devolucoes;
    return todos.find(({ id }) => id === qual.id);
  }

  comAcertoMudado(qual: Acerto, mudanca: MudancaDoAcerto): PlanoPendenteParaPagamento {
    return qual instanceof Pagamento
      ? this.copyWith({ pagamentos: mudar(this.pagamentos, qual.id, mudanca) })
      : this.copyWith({ devolucoes: mudar(this.devolucoes, qual.id, mudanca) });
  }
}

const mudar = <A extends { readonly id: number; copyWith(mudanca: MudancaDoAcerto): A }>(
  acertos: readonly A[],
  id: number,
  mudanca: MudancaDoAcerto,
): readonly A[] => acertos.map((acerto) => (acerto.id === id ? acerto.copyWith(mudanca) : acerto));
