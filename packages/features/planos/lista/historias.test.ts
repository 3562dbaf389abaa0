/*
 * Plays random sequences of up to 25 actions on the search in the plans, while the network comes
 * and goes and requests run into trouble. A listener compares each answered search with the text
 * typed last and collects what doesn't fit. In the end the network is repaired, and one more
 * search has to find its plan. The state of the bloc before each action decides whether that
 * action is possible.
 */
import fc from 'fast-check';
import { expect, test, vi } from 'vitest';
import { contemTexto } from '#/base/contemTexto';
import { ANA, prepararPlanos } from '#/features/planos/testes/prepararPlanos';
import { causar, comRedeRuim, esperar, incidente } from '#/features/testes/redeRuim';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { PlanosBloc } from './PlanosBloc';

/**
 * The weights add up to 19, so typing makes up about 6 of 19 actions and a change of network 2 of
 * 19. 'abrir' is listed twice, which makes it twice as likely as 'fechar'.
 */
const operacao = fc.oneof(
  {
    weight: 6,
    arbitrary: fc.record({
      caso: fc.constant('escrever'),
      texto: fc.constantFrom('', 'feir', 'feira', 'recife', 'treinamento', '134', 'zzzz'),
    }),
  },
  {
    weight: 4,
    arbitrary: fc.record({
      caso: fc.constantFrom('abrir', 'abrir', 'fechar', 'filtrar', 'deOutros', 'sincronizar'),
    }),
  },
  { weight: 2, arbitrary: fc.record({ caso: fc.constantFrom('semRede', 'comRede') }) },
  { weight: 3, arbitrary: fc.record({ caso: fc.constant('esperar'), ms: fc.nat(60) }) },
  { weight: 4, arbitrary: incidente('GET /api/core.1/expense/planos') },
);

test('however people search in their plans while answers come late, never or as refusals, they see the answer to their text, and can leave', async () => {
  await fc.assert(
    fc.asyncProperty(fc.array(operacao, { maxLength: 25, size: 'max' }), async (operacoes) => {
      const backend = await backendDeTeste();
      const { ler, mudarRede, desligar } = await prepararPlanos(backend);
      const bloc = ler(PlanosBloc);
      const { enviar } = bloc;
      enviar({ caso: 'CarregarPlanosEvent', idUsuario: ANA });
      await vi.waitFor(() => expect(bloc.state.planos).toHaveLength(20));
      const consertar = comRedeRuim(backend);

      let texto = '';
      const pesquisar = () => enviar({ caso: 'PesquisarPlanosEvent', texto });
      const fechar = () => {
        enviar({ caso: 'EncerrarPesquisaDePlanosEvent' });
        // Read right after sending: leaving the search may not wait for an answer, and brings back
        // the 20 plans from before.
        expect([bloc.state.emPesquisa, bloc.state.planos.length]).toEqual([false, 20]);
      };
      const enganos: unknown[] = [];
      bloc.ouvir(({ pergunta, respondida, planos }) => {
        // While an answer is still to come, `planos` may hold earlier results, so they are
        // compared only when both questions are equal.
        if (pergunta === undefined || pergunta !== respondida) return;
        // A plan also fits by its id: '134' may find plan 134 whatever its title is.
        const outros = planos.filter(({ id, titulo }) => `${id}` !== texto && !contemTexto(titulo, texto));
        if (outros.length > 0) enganos.push([texto, outros.map(({ titulo }) => titulo)]);
      });

      for (const op of operacoes) {
        const { emPesquisa, exibirFiltros, incluirPlanosDeOutros } = bloc.state;
        if (op.caso === 'esperar' && 'ms' in op) await esperar(op.ms);
        else if (op.caso === 'rede' && 'rota' in op) causar(backend, op);
        else if (op.caso === 'sincronizar') enviar({ caso: 'SincronizarPlanosEvent' });
        else if (op.caso === 'semRede') mudarRede('nenhuma');
        else if (op.caso === 'comRede') {
          mudarRede('wifi');
          if (emPesquisa) pesquisar();
        } else if (!emPesquisa) {
          // The actions left at this point need an open search, so all but opening it are skipped.
          if (op.caso !== 'abrir') continue;
          enviar({ caso: 'IniciarPesquisaDePlanosEvent' });
          if (texto) pesquisar();
        } else if (op.caso === 'escrever' && 'texto' in op) {
          texto = op.texto;
          pesquisar();
        } else if (op.caso === 'fechar') fechar();
        else if (op.caso === 'filtrar' || op.caso === 'deOutros') {
          const deOutros = op.caso === 'deOutros' ? !incluirPlanosDeOutros : incluirPlanosDeOutros;
          enviar({
            caso: 'DefinirFiltrosDaPesquisaEvent',
            exibirFiltros: !exibirFiltros,
            incluirPlanosDeOutros: deOutros,
          });
          if (op.caso === 'deOutros' && texto) pesquisar();
        }
      }

      const parado = () => vi.waitFor(() => expect(bloc.emCurso('PesquisarPlanosEvent')).toBe(false), 5_000);
      await parado();
      consertar();
      mudarRede('wifi');
      if (!bloc.state.emPesquisa) enviar({ caso: 'IniciarPesquisaDePlanosEvent' });
      texto = 'feira';
      pesquisar();
      await parado();
      expect(bloc.state.planos.map(({ id }) => id)).toContain(134);
      fechar();
      expect(enganos).toEqual([]);
      desligar();
      await backend.fechar();
    }),
    { numRuns: 25 },
  );
});
