/*
 * Checks that only masked texts reach the crash service. The mocked library collects texts in
 * `recebido` and errors in `erros`. Its `getCrashlytics` also installs a global handler of errors,
 * which the module has to replace with the one that was there before.
 */
import { expect, test, vi } from 'vitest';

const tratadorDoApp = () => {};
/**
 * Vitest runs `vi.mock` before the imports, so what its factory uses is hoisted, too. `ErrorUtils`
 * is a global of React Native that the module needs while it loads.
 */
const { recebido, erros } = vi.hoisted(() => {
  let tratador: unknown;
  vi.stubGlobal('ErrorUtils', {
    getGlobalHandler: () => tratador,
    setGlobalHandler: (novo: unknown) => {
      tratador = novo;
    },
  });
  return { recebido: [] as unknown[], erros: [] as Error[] };
});

vi.mock('@react-native-firebase/crashlytics', () => {
  const receber = async (_: object, ...textos: unknown[]) => void recebido.push(...textos);
  return {
    getCrashlytics: () => {
      ErrorUtils.setGlobalHandler(() => recebido.push('enviado pela biblioteca'));
      return { isCrashlyticsCollectionEnabled: true };
    },
    log: receber,
    recordError: (_: object, erro: Error) => erros.push(erro),
    sendUnsentReports: receber,
    setAttribute: receber,
    setCrashlyticsCollectionEnabled: receber,
    setUserId: receber,
  };
});

test('the service gets no secrets, neither from the app nor from its own handler of errors', async () => {
  // Must come before the import: the module remembers the present handler as it loads.
  ErrorUtils.setGlobalHandler(tratadorDoApp);
  const { relatorios } = await import('./relatorios.firebase');
  expect(ErrorUtils.getGlobalHandler()).toBe(tratadorDoApp);

  relatorios.registrarLinha('{"senha":"segredo1","usuario":"ana"}');
  relatorios.definirChave('area', 'https://backend.example/?token=segredo2');
  relatorios.identificarUsuario('usuario: 7; token: segredo3');
  relatorios.registrarErro(new TypeError('recusado {"senha":"segredo4"}'), { fatal: true });
  relatorios.registrarErro('{"senha":"segredo5"}', { fatal: false });

  expect(recebido).toContain('{"senha":***,"usuario":"ana"}');
  expect(erros.map(({ message }) => message)).toEqual(['TypeError: recusado {"senha":***}', '{"senha":***}']);
  // The library ignores errors without a stack, so even the bare string must be reported with one.
  expect(erros.map(({ stack }) => stack)).toEqual(Array(2).fill(expect.stringContaining('\n    at ')));
  expect(JSON.stringify([recebido, erros.map(({ stack }) => stack)])).not.toContain('segredo');
});
