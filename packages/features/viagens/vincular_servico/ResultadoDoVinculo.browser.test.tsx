import { cleanup, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { plano as exemplo } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { ResultadoDoVinculo } from './ResultadoDoVinculo';
import type { VincularServicoBloc, VincularServicoState } from './VincularServicoBloc';

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

const plano = Plano.fromJson(exemplo);

test.each<[string, VincularServicoState['recusa'], number, readonly string[]]>([
  ['no answer', undefined, 2, ['Criar plano', 'Escolher outro plano', 'Tentar novamente']],
  ['a closed plan', 'PlanoFechado', 2, ['Criar plano', 'Escolher outro plano']],
  ['the only plan, which is closed', 'PlanoFechado', 1, ['Criar plano']],
  ['a trip that has a plan', 'ServicoJaExistente', 2, ['Fechar']],
])('after %s the main button leads on, and none repeats the failure', async (_, recusa, planos, botoes) => {
  const state: VincularServicoState = {
    caso: 'FalhaAoVincularServicosState',
    servicos: [],
    planos: Array(planos).fill(plano),
    recusa,
  };
  const bloc = { state, ouvir: () => () => undefined } as unknown as VincularServicoBloc;
  renderComSobreposicoes(<ResultadoDoVinculo bloc={bloc} aoCriarPlano={() => undefined} />);
  const textos = (await screen.findAllByRole('button')).flatMap((botao) =>
    botao.ariaLabel ? [] : [botao.textContent],
  );
  expect(textos).toEqual(botoes);
});
