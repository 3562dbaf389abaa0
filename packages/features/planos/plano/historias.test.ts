import fc from 'fast-check';
import { expect, test, vi } from 'vitest';
import { DespesaRepository } from '#/features/despesas/dados/DespesaRepository';
import { DespesasDataSource } from '#/features/despesas/dados/DespesasDataSource';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { prepararPlanos } from '#/features/planos/testes/prepararPlanos';
import { causar, comRedeRuim, esperar, incidente } from '#/features/testes/redeRuim';
import type { Plano } from '#/models/planos';
import { Justificativa } from '#/models/politicas';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { criarPlanoBloc } from './criarPlanoBloc';

const MACAE = 142;
const PLANO = `/api/core.1/expense/planos/${MACAE}`;

const qual = fc.nat(1);
const operacao = fc.oneof(
  { weight: 4, arbitrary: fc.record({ caso: fc.constantFrom('fechar', 'reabrir', 'atualizar') }) },
  {
    weight: 4,
    arbitrary: fc.record({ caso: fc.constantFrom('excluir', 'justificar', 'desbloquear'), qual }),
  },
  // On the expense's own screen, which people leave before the answer.
  {
    weight: 4,
    arbitrary: fc.record({
      caso: fc.constant('mudar'),
      qual,
      campo: fc.constantFrom('nome' as const, 'formaDePagamento' as const),
    }),
  },
  { weight: 1, arbitrary: fc.record({ caso: fc.constant('outros') }) },
  { weight: 3, arbitrary: fc.record({ caso: fc.constant('esperar'), ms: fc.nat(30) }) },
  {
    weight: 4,
    arbitrary: incidente(
      `GET ${PLANO}`,
      `GET ${PLANO}`,
      `POST ${PLANO}/status`,
      `POST ${PLANO}/politicas/*/Justificativa`,
      `* ${PLANO}/despesas/*`,
    ),
  },
);

/** What people see of a plan and can change. */
const retrato = ({ titulo, status, despesas, politicas }: Plano) => ({
  titulo,
  status,
  despesas: despesas.map(({ id, nome, formaDePagamento }) => [id, nome, formaDePagamento]),
  politicas: politicas.map(({ id, valor, justificativa, desbloqueadoPor }) => [
    id,
    valor,
    justificativa,
    desbloqueadoPor?.id,
  ]),
});

test('whatever people do with a plan while answers come late, never or as refusals, its screen, the device and the back-end agree', async () => {
  await fc.assert(
    fc.asyncProperty(fc.array(operacao, { maxLength: 25, size: 'max' }), async (operacoes) => {
      const backend = await backendDeTeste();
      const { ler, desligar } = await prepararPlanos(backend, 'fabio');
      const guardado = backend.dados.ler(planosDoBackend).get(MACAE);
      const bloqueada = guardado?.politicas.find(({ tratamento }) => tratamento === 'bloqueia');
      if (bloqueada) guardado?.politicas.push({ ...bloqueada, id: 1 });
      const planos = ler(PlanoRepository);
      const plano = await planos.sincronizarPlanoPorId(MACAE);
      const consertar = comRedeRuim(backend);
      const bloc = criarPlanoBloc(ler, { atualizar: () => undefined, ouvir: () => () => undefined });
      bloc.enviar({ caso: 'CarregarPlanoEvent', idPlano: MACAE });
      await vi.waitFor(() => expect(bloc.state.plano).toBeDefined());
      const bloqueadas = plano.politicas.filter(({ tratamento }) => tratamento === 'bloqueia');
      const injustificadas = plano.politicas.filter(({ tratamento }) => tratamento === 'Justifica');

      // Some changes of expenses arrive late.
      const fonte = ler(DespesasDataSource);
      const enviar = fonte.enviarDespesa.bind(fonte);
      let envios = 0;
      vi.spyOn(fonte, 'enviarDespesa').mockImplementation(async (...pedido) => {
        if (envios++ % 2 === 0) await esperar(40);
        return enviar(...pedido);
      });
      // With many plans on a phone, it takes a while to read them.
      const publicar = planos.publicarPlanos.bind(planos);
      vi.spyOn(planos, 'publicarPlanos').mockImplementation(async () => {
        await publicar();
        await esperar(30);
      });
      const mudancas: Promise<unknown>[] = [];
      const ultimas = new Map<string, string>();

      for (const [versao, op] of operacoes.entries()) {
        const i = 'qual' in op ? op.qual : 0;
        const despesa = plano.despesas[i]?.copyWith({ idPlano: MACAE });
        const [politica, livre] = [bloqueadas[i], injustificadas[i]];
        if (op.caso === 'fechar') bloc.enviar({ caso: 'FecharPlanoEvent' });
        else if (op.caso === 'reabrir') bloc.enviar({ caso: 'ReabrirPlanoEvent' });
        else if (op.caso === 'atualizar') planos.retomarSincronizacaoDosPlanos();
        else if (op.caso === 'excluir' && despesa)
          bloc.enviar({ caso: 'ExcluirDespesaDoPlanoEvent', despesa });
        else if (op.caso === 'desbloquear' && politica) {
          bloc.enviar({ caso: 'DesbloquearPoliticaEvent', politica });
        } else if (op.caso === 'justificar' && livre) {
          const justificativa = new Justificativa({ descricao: `v${versao}`, isDigitada: true });
          bloc.enviar({ caso: 'JustificarPoliticaEvent', politica: livre, justificativa });
        } else if (op.caso === 'mudar' && 'campo' in op && despesa) {
          const novo = op.campo === 'nome' ? `v${versao}` : versao % 2 ? 'Dinheiro' : 'Faturado';
          ultimas.set(`${despesa.id} ${op.campo}`, novo);
          const mudanca = ler(DespesaRepository).alterar(
            despesa,
            plano,
            () => ({ [op.campo]: novo }),
            undefined,
          );
          mudancas.push(mudanca.catch(() => 'falhou'));
        } else if (op.caso === 'outros' && guardado) {
          if (versao % 2) guardado.nome = `v${versao}`;
          else Object.assign(guardado.politicas.at(-1) ?? {}, { valor: versao });
        } else if (op.caso === 'esperar' && 'ms' in op) await esperar(op.ms);
        else if (op.caso === 'rede' && 'rota' in op) causar(backend, op);
      }

      const resultados = await Promise.all(mudancas);
      const parado = () =>
        vi.waitFor(
          () =>
            expect(
              bloc.emCurso(
                'SincronizarPlanoEvent',
                'CompletarPlanoEvent',
                'FecharPlanoEvent',
                'ReabrirPlanoEvent',
                'ExcluirDespesaDoPlanoEvent',
                'DesbloquearPoliticaEvent',
                'JustificarPoliticaEvent',
              ),
            ).toBe(false),
          10_000,
        );
      await parado();
      consertar();
      const naTela = () => bloc.state.plano && retrato(bloc.state.plano);
      const noAparelho = async () => retrato(await planos.consultarPlanoPorId(MACAE));
      expect(naTela()).toEqual(await noAparelho());

      const noBackend = await ler(PlanosDataSource).consultarPorId(MACAE);
      if (!resultados.includes('falhou')) {
        for (const { id, nome, formaDePagamento } of noBackend.despesas) {
          expect([id, nome]).toEqual([id, ultimas.get(`${id} nome`) ?? nome]);
          expect(formaDePagamento).toBe(ultimas.get(`${id} formaDePagamento`) ?? formaDePagamento);
        }
      }
      planos.retomarSincronizacaoDosPlanos();
      await parado();
      expect(naTela()).toEqual(retrato(noBackend));
      expect(await noAparelho()).toEqual(retrato(noBackend));
      bloc.fechar();
      desligar();
      await backend.fechar();
    }),
    { numRuns: 15 },
  );
});
