import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { HttpStatusException, origemDaFalha, palavrasDoBackend, seExistir } from '#/base/falhas';
import { donoDaSessao } from '#/core/http/ApiClient';
import { enquantoHaMovimento } from '#/core/http/silencio';
import { translate } from '#/core/i18n/traducoes';
import { ehPaginaCheia } from '#/core/paginacao/ListaPaginada';
import type { CadernoDeSaida } from '#/core/saida/CadernoDeSaida';
import { CaixaDeSaida } from '#/core/saida/CaixaDeSaida';
import type { LocalStore } from '#/core/store/LocalStore';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import type { Despesa } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { DespesasDataSource } from './DespesasDataSource';

/** Finds expenses in the plans of the logged-in user, to see whether they have arrived. */
export class DespesasNosPlanos {
  static readonly receita = doApp(
    (ler) =>
      new DespesasNosPlanos(
        ler(PlanosDataSource),
        ler(DespesasDataSource),
        async () => (await ler(donoDaSessao).obterSessaoObrigatoria()).idUsuario,
      ),
  );

  constructor(
    private readonly planos: PlanosDataSource,
    private readonly despesas: DespesasDataSource,
    private readonly obterIdUsuario: () => Promise<number | undefined>,
  ) {}

  /**
   * Finds an expense for each signal. It searches the plans in `provaveis` first, and then all
   * others, the latest first. As long as it isn't known whether a record has arrived, it can't be sent again: so this
   * ends sooner than other lists do.
   */
  async procurar(
    sinais: readonly string[],
    corresponde: (sinal: string, despesa: Despesa) => boolean,
    provaveis: readonly number[] = [],
  ): Promise<ReadonlyMap<string, Despesa>> {
    const achadas = new Map<string, Despesa>();
    const procurarEm = ({ id: idPlano, despesas }: Plano) => {
      for (const sinal of sinais) {
        const achada = achadas.has(sinal) ? undefined : despesas.find((cada) => corresponde(sinal, cada));
        if (achada) achadas.set(sinal, achada.copyWith({ idPlano }));
      }
    };
    for (const id of provaveis) {
      // A cancelled plan no longer exists, nor do its expenses.
      const plano = await seExistir(enquantoHaMovimento(this.planos.consultarPorId(id)));
      if (plano) procurarEm(plano);
    }
    const idUsuario = await this.obterIdUsuario();
    for (let pagina = 1; achadas.size < new Set(sinais).size; pagina++) {
      const lidos = await enquantoHaMovimento(
        this.planos.consultarPlanos({ pagina, idUsuario, ordenacao: 'DataInicio' }),
      );
      lidos.forEach(procurarEm);
      if (!ehPaginaCheia(lidos)) break;
    }
    return achadas;
  }

  excluir({ idPlano = 0, id }: Despesa): Promise<void> {
    return this.despesas.excluirDespesa(idPlano, id);
  }
}

/**
 * The reason why the back-end has refused an expense. Nothing if there was no answer, or if only the login has expired.
 */
export function motivoDaRecusa(erro: unknown): string | undefined {
  const origem = origemDaFalha(erro);
  if (!(origem instanceof HttpStatusException) || origem.status === 401) return undefined;
  return palavrasDoBackend(erro) ?? translate('falha_adicionar_despesa');
}

/** An outbox for records that become expenses. */
export abstract class CaixaDeDespesas<T extends object> extends CaixaDeSaida<T, Despesa> {
  /** Emits why an expense stays as it is in its plan, although people have changed or deleted it here. */
  readonly mudancasTardias = new Emissor<{ readonly titulo: string; readonly texto: string }>();
  /** Emits an expense that had arrived before people changed it here, as its plan has it now. */
  readonly corrigidas = new Emissor<Despesa>();

  constructor(
    store: LocalStore<T, number>,
    caderno: CadernoDeSaida,
    protected readonly nosPlanos: DespesasNosPlanos,
  ) {
    super(store, caderno);
  }

  protected override procurar(sinais: readonly string[]): Promise<ReadonlyMap<string, Despesa>> {
    return this.nosPlanos.procurar(sinais, (sinal, despesa) => this.corresponde(sinal, despesa));
  }

  /** What was sent to an approver stays as it is. */
  protected override aindaMuda({ status }: Despesa): boolean {
    return status === 'Criado';
  }

  protected override avisarQueFica({ nome: titulo }: Despesa, removido: boolean, recusa?: unknown): void {
    const porque = removido ? 'condicao_exclusao_de_despesa' : 'despesa_em_autorizacao';
    const semMotivo = recusa ? 'plano_invalido_cadastrar_despesa_titulo' : porque;
    this.mudancasTardias.emitir({ titulo, texto: motivoDaRecusa(recusa) ?? translate(semMotivo) });
  }

  protected override desfazer(despesa: Despesa): Promise<void> {
    return this.nosPlanos.excluir(despesa);
  }
}
