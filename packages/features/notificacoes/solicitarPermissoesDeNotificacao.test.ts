/*
 * Checks which permissions are asked for, in which order, and when the asking stops. The mocked
 * dialogs and the spied requests write their steps into one shared log, `feito`, which is compared
 * with the expected steps.
 */
import { expect, test, vi } from 'vitest';
import type { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { permissoes } from '#/platform/permissoes';
import type { PermissaoTipo } from '#/platform/permissoes.tipos';
import { solicitarPermissoesDeNotificacao } from './solicitarPermissoesDeNotificacao';

/**
 * Vitest moves `vi.mock` above the imports, so the log that the mocks use has to be hoisted too.
 */
const { feito } = vi.hoisted(() => ({ feito: [] as string[] }));
vi.mock('#/ui/permissoes/explicarPermissao', () => ({
  // `void` makes the explanation resolve to undefined, as if people gave no answer. So no option
  // is written, and `opcoesQue` needs no method for that.
  explicarPermissao: async () => void feito.push('por quê'),
}));
vi.mock('#/ui/permissoes/exibirDialogoPermissao', () => ({
  exibirDialogoPermissao: async (quais: readonly string[]) => void feito.push(`sem ${quais}`),
}));

const AMBAS = ['notificacao', 'agendarLembrete'] as const;
const opcoesQue = (deveMostrarExplicacaoPermissaoNotificacaoELembretes: boolean) =>
  ({
    consultarOpcoesMostrarDialogo: async () => ({ deveMostrarExplicacaoPermissaoNotificacaoELembretes }),
  }) as unknown as OpcoesMostrarDialogoNovamenteRepository;

// Without an explanation, 'agendarLembrete' must be missing from the steps, although it is still
// not allowed.
test.each<[string, boolean, readonly PermissaoTipo[], readonly string[]]>([
  ['both are missing', true, AMBAS, ['por quê', ...AMBAS, `sem ${AMBAS}`]],
  ['the system wants no explanation', true, [], ['notificacao', 'sem notificacao']],
  ['people want no explanation any more', false, AMBAS, ['notificacao', 'sem notificacao']],
])('the missing permissions are asked for: %s', async (_, mostrarExplicacao, aExplicar, esperado) => {
  // Emptied, not replaced, because the mocks hold this very array.
  feito.length = 0;
  vi.spyOn(permissoes, 'concedida').mockResolvedValue(false);
  vi.spyOn(permissoes, 'podeSerConcedida').mockResolvedValue(true);
  vi.spyOn(permissoes, 'querExplicacao').mockImplementation(async (qual) => aExplicar.includes(qual));
  // `push` gives the new length, at least 1, so this logs the question and answers false: refused.
  vi.spyOn(permissoes, 'solicitarPermissao').mockImplementation(async (qual) => feito.push(qual) < 0);
  expect(await solicitarPermissoesDeNotificacao(opcoesQue(mostrarExplicacao), () => true)).toBe(false);
  expect(feito).toEqual(esperado);
  // Whoever is logged out after some of these steps sees the login page, and is asked nothing more.
  for (const quantos of esperado.keys()) {
    feito.length = 0;
    // The login ends once `quantos` steps are logged. With 2 in the first case, the explanation
    // and the question for 'notificacao' still come, and nothing after them.
    await solicitarPermissoesDeNotificacao(opcoesQue(mostrarExplicacao), () => feito.length < quantos);
    expect(feito).toEqual(esperado.slice(0, quantos));
  }
});

test('whoever plans reminders hears that people have allowed one of them, and only then', async () => {
  const permitidas = new Set<PermissaoTipo>();
  vi.spyOn(permissoes, 'concedida').mockImplementation(async (qual) => permitidas.has(qual));
  vi.spyOn(permissoes, 'podeSerConcedida').mockResolvedValue(true);
  vi.spyOn(permissoes, 'querExplicacao').mockResolvedValue(true);
  vi.spyOn(permissoes, 'solicitarPermissao').mockImplementation(async (qual) => {
    if (qual === 'agendarLembrete') permitidas.add(qual);
    return permitidas.has(qual);
  });
  const permitiram = () => solicitarPermissoesDeNotificacao(opcoesQue(true), () => true);
  // The first call finds two missing and leaves one, so it gives true. The second starts with that
  // one, which is refused again, so it gives false.
  expect([await permitiram(), await permitiram()]).toEqual([true, false]);
});
