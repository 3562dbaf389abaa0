import { doLogin } from '#/base/Escopo';
import { comFalhasDe, GeneralException, type NomesDasFalhas, seExistir } from '#/base/falhas';
import { trocarNaLista } from '#/base/trocarNaLista';
import { aTempo, enviarOuConferir } from '#/core/http/enviarOuConferir';
import type { Despesa } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import {
  Justificativa,
  NAO_INFORMADA,
  type PoliticaAplicada,
  type PoliticaDoPlano,
} from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { PlanoAcoesDataSource } from './PlanoAcoesDataSource';
import { PlanoRepository } from './PlanoRepository';
import { comPoliticaDaReserva, tipoDaPolitica } from './politicasDasReservas';

/** Changes plans, first at the back-end and then on the device. Each method gives the changed plan. */
export class PlanoAcoesRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Plano Acoes Repository',
  };

  static readonly receita = doLogin(
    (ler) => new PlanoAcoesRepository(ler(PlanoAcoesDataSource), ler(PlanoRepository)),
  );

  constructor(
    private readonly acoes: PlanoAcoesDataSource,
    private readonly planos: PlanoRepository,
  ) {}

  fecharPlano(plano: Plano): Promise<Plano> {
    return comFalhasDe(this, 'fecharPlano', () => this.mudarStatus(plano, 'Fechado'));
  }

  reabrirPlano(plano: Plano): Promise<Plano> {
    return comFalhasDe(this, 'reabrirPlano', () => this.mudarStatus(plano, 'Aberto'));
  }

  /** Cancels a plan and deletes it from the device. The result is only for the screen that still shows it. */
  cancelarPlano(plano: Plano): Promise<Plano> {
    return comFalhasDe(this, 'cancelarPlano', async () => {
      await enviarOuConferir(
        () => this.acoes.cancelar(plano.id),
        async () => !(await seExistir(this.buscar(plano.id))),
      );
      await this.planos.esquecerPlano(plano.id);
      await this.planos.publicarPlanos();
      return plano.copyWith({ status: 'Fechado' });
    });
  }

  desbloquearPolitica(plano: Plano, { id }: PoliticaDoPlano): Promise<Plano> {
    return comFalhasDe(this, 'desbloquearPolitica', () => this.justificarPlano(plano, id, NAO_INFORMADA));
  }

  /** Justifies a violated policy. Without a justification, removes the present one. */
  justificarPolitica(
    plano: Plano,
    politica: PoliticaAplicada,
    justificativa = new Justificativa({ descricao: NAO_INFORMADA, id: -1 }),
  ): Promise<Plano> {
    return comFalhasDe(this, 'justificarPolitica', () =>
      politica instanceof PoliticaDaReserva
        ? this.justificarPedido(plano, politica, justificativa)
        : this.justificarPlano(plano, politica.id, justificativa.descricao),
    );
  }

  /**
   * Saves the ways of payment of these expenses, one after the other. If one is refused, those before it are saved, and
   * the others aren't sent. All else stays as it is by now: amounts may have changed since people saw them.
   */
  atualizarDespesasSemFormaDePagamento(idPlano: number, despesas: readonly Despesa[]): Promise<void> {
    return comFalhasDe(this, 'atualizarDespesasSemFormaDePagamento', async () => {
      const { despesasSemFormaDePagamento } = await aTempo(() => this.buscar(idPlano));
      for (const atual of despesasSemFormaDePagamento) {
        const formaDePagamento = despesas.find(({ id }) => id === atual.id)?.formaDePagamento;
        if (!formaDePagamento) continue;
        await this.planos.adicionarDespesaAoPlano(idPlano, atual.copyWith({ formaDePagamento }));
      }
    });
  }

  private async justificarPlano(plano: Plano, idPolitica: number, descricao: string): Promise<Plano> {
    const nova = await this.acoes.justificarPolitica(plano.id, idPolitica, descricao);
    return this.mudar(plano, (atual) =>
      atual.copyWith({ politicas: trocarNaLista(atual.politicas, ({ id }) => id === idPolitica, nova) }),
    );
  }

  private async justificarPedido(
    plano: Plano,
    politica: PoliticaDaReserva,
    justificativa: Justificativa,
  ): Promise<Plano> {
    const { idViagem } = politica;
    if (idViagem === undefined) throw new GeneralException('Política de uma reserva sem viagem');
    const tipo = tipoDaPolitica(politica);
    const { isDigitada, descricao: digitada } = justificativa;
    const enviada = isDigitada ? justificativa.copyWith({ justificativaLivre: digitada }) : justificativa;
    const { descricao } = await this.acoes.justificarPedido(idViagem, tipo, enviada);
    const texto = descricao === NAO_INFORMADA ? undefined : descricao;
    return this.mudar(plano, (atual) =>
      comPoliticaDaReserva(atual, politica.copyWith({ justificativa: texto })),
    );
  }

  private async mudarStatus(plano: Plano, status: 'Aberto' | 'Fechado'): Promise<Plano> {
    await enviarOuConferir(
      () => this.acoes.mudarStatus(plano.id, status),
      async () => (await this.buscar(plano.id)).status === status,
    );
    return this.mudar(plano, (atual) => atual.copyWith({ status }));
  }

  /** Fetches a plan and stores it. */
  private async buscar(id: number): Promise<Plano> {
    await this.planos.sincronizarPlanoPorId(id);
    return this.planos.consultarPlanoPorId(id);
  }

  /** Changes the stored plan, since it may be newer than the one on the screen. */
  private async mudar(plano: Plano, mudanca: (atual: Plano) => Plano): Promise<Plano> {
    const novo = await this.planos.mudarPlano(plano, mudanca);
    await this.planos.publicarPlanos();
    return novo;
  }
}
