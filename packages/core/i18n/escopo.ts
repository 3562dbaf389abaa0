/*
 * Registers the bloc in a scope with a function that builds its two repositories by hand, each
 * over a store on the scope's Armazem. Gives back what prover returns, so that calls can be
 * chained.
 */
import type { Escopo } from '#/base/Escopo';
import { Armazem } from '#/core/store/Armazem';
import { IdiomaStore, MensagemInternacionalizadaStore } from '#/core/store/caixas';
import { IdiomaRepository } from './IdiomaRepository';
import { InternacionalizacaoBloc } from './InternacionalizacaoBloc';
import { MensagensRepository } from './MensagensRepository';

export const proverInternacionalizacao = (escopo: Escopo): Escopo =>
  escopo.prover(
    InternacionalizacaoBloc,
    (ler) =>
      new InternacionalizacaoBloc(
        new IdiomaRepository(new IdiomaStore(ler(Armazem))),
        new MensagensRepository(new MensagemInternacionalizadaStore(ler(Armazem))),
      ),
  );
