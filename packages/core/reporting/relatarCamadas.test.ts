/*
 * Passes two invented failures to relatarCamadas and reads what reaches the spied methods of
 * relatorios. A request failure of three layers shows the logged chain, the innermost exception as
 * the reported one, and the sending at once. An internal error then shows that its own fatal flag
 * is passed on.
 */
import { expect, test, vi } from 'vitest';
import {
  criarFalhaDeRequisicao,
  criarFalhaInterna,
  HttpRequestFailure,
  HttpStatusException,
  WrappedException,
} from '#/base/falhas';
import { relatorios } from '#/platform/relatorios';
import { relatarCamadas } from './relatarCamadas';

class PlanoRepository {}

test('a report tells what began the failure, and each layer that it went through', () => {
  const linhas: string[] = [];
  vi.spyOn(relatorios, 'registrarLinha').mockImplementation((linha) => linhas.push(linha));
  const enviado = vi.spyOn(relatorios, 'registrarErro').mockReturnValue();
  const enviarPendentes = vi.spyOn(relatorios, 'enviarPendentes').mockReturnValue();

  const recusa = new HttpStatusException('Plano fechado', 422, '{}', 'https://x/planos');
  const pedido = new HttpRequestFailure({ cause: new WrappedException(recusa) });
  const falha = criarFalhaDeRequisicao('fecharPlano', pedido, 'planos', new PlanoRepository());
  relatarCamadas(falha);

  // The layers are logged before the details, so they are in linhas[0]. JSON.stringify leaves out
  // keys that are undefined, so the middle layer, which has no package, area, acao or error,
  // becomes {}.
  expect(JSON.parse(linhas[0] ?? '')).toEqual([
    { package: 'planos', area: 'PlanoRepository', acao: 'fecharPlano' },
    {},
    { package: '', area: '', acao: '', error: expect.stringContaining('422, Plano fechado') },
  ]);
  expect(enviado).toHaveBeenCalledWith(recusa, { motivo: 'fecharPlano', fatal: true });
  expect(enviarPendentes).toHaveBeenCalledOnce();

  const engano = new TypeError('x is not a function');
  relatarCamadas(criarFalhaInterna('salvar', engano, 'planos', new PlanoRepository(), { fatal: true }));
  expect(enviado).toHaveBeenLastCalledWith(engano, { motivo: 'salvar', fatal: true });
});
