// @vitest-environment jsdom
import { cleanup, render } from '@testing-library/react';
import { memo } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { armazemLocal } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { IdiomaStore, MensagemInternacionalizadaStore } from '#/core/store/caixas';
import { InternacionalizacaoBloc } from './InternacionalizacaoBloc';
import { NoIdiomaAtual } from './NoIdiomaAtual';
import { type CodigoDoIdioma, translate, usarIdioma } from './traducoes';

// Keeps the rest of the module as it is and replaces one function.
vi.mock('#/base/aosPoucos', async (original) => ({
  ...(await original<object>()),
  // Resolves at once, so that the copy of the texts is written without waiting for the start to be
  // over.
  depoisDoInicio: async () => {},
}));

/** Starts the app on a phone that is set to a language. */
function iniciar(idiomaDoAparelho: CodigoDoIdioma, armazem = armazemEmMemoria()) {
  usarIdioma(idiomaDoAparelho);
  // Only the storage is replaced; the bloc and its repositories come from their own recipes.
  // Passing the same armazem to a second call plays a restart of the same phone.
  const escopo = new Escopo().prover(armazemLocal, () => armazem);
  const bloc = escopo.ler(InternacionalizacaoBloc);
  bloc.enviar({ caso: 'CarregarTraducoesEvent' });
  const falando = (idioma: CodigoDoIdioma) =>
    vi.waitFor(() => expect(bloc.state).toEqual({ caso: 'TraducoesCarregadas', idioma }));
  return { armazem, escopo, bloc, falando };
}

afterEach(() => {
  cleanup();
  // The spies sit on prototypes that all stores share, so a fetch that rejects would otherwise
  // reach the next test.
  vi.restoreAllMocks();
  usarIdioma('pt-br');
});

test('the app speaks the device’s language until another is chosen, and keeps the choice', async () => {
  const { armazem, bloc, falando } = iniciar('es-es');
  await falando('es-es');
  bloc.enviar({ caso: 'AlterarIdiomaEvent', codigo: 'PT-BR' });
  await falando('pt-br');
  expect((await new IdiomaStore(armazem).fetch())?.nomeNativo).toBe('Português');
  const copia = new MensagemInternacionalizadaStore(armazem);
  // The copy is written by a later event, sent after TraducoesCarregadas, so it may not be there
  // yet when falando resolves.
  await vi.waitFor(async () => expect((await copia.fetchByKey('sair'))?.mensagem).toBe('Fechar'));

  // On the prototype, because the second start makes store instances of its own.
  const ler = vi.spyOn(MensagemInternacionalizadaStore.prototype, 'fetchAll');
  const escrever = vi.spyOn(MensagemInternacionalizadaStore.prototype, 'save');
  await iniciar('es-es', armazem).falando('pt-br');
  await vi.waitFor(() => expect(ler).toHaveBeenCalled());
  // A save can follow only once the read has given its result; without this wait, the next check
  // could pass too early.
  await ler.mock.results[0]?.value;
  expect(escrever).not.toHaveBeenCalled();
});

test('a language that is asked for while the app still starts is not lost', async () => {
  const { armazem, bloc, falando } = iniciar('pt-br');
  bloc.enviar({ caso: 'AlterarIdiomaEvent', codigo: 'de' });
  await falando('en-gb');
  expect((await new IdiomaStore(armazem).fetch())?.codigo).toBe('en-gb');
});

test('when the store fails the texts stay', async () => {
  vi.spyOn(IdiomaStore.prototype, 'fetch').mockRejectedValue(new Error('disk full'));
  const { bloc } = iniciar('es-es');
  await vi.waitFor(() => expect(bloc.state.caso).toBe('FalhaAoCarregarTraducoes'));
  expect(translate('sair')).toBe('Cerrar');
});

/**
 * Has no props, so memo skips it when a parent is drawn again. Only mounting it anew can change
 * its text.
 */
const DesenhadoUmaVez = memo(() => translate('sair'));

test('what is on the screen follows, also parts that are drawn once only', async () => {
  const { escopo, bloc } = iniciar('pt-br');
  const tela = render(
    <ProvedorDeEscopo escopo={escopo}>
      <NoIdiomaAtual>
        <DesenhadoUmaVez />
      </NoIdiomaAtual>
    </ProvedorDeEscopo>,
  );
  expect(tela.container.textContent).toBe('Fechar');
  // "es" becomes "es-es", which changes the key of the Fragment in NoIdiomaAtual and so mounts its
  // children anew.
  bloc.enviar({ caso: 'AlterarIdiomaEvent', codigo: 'es' });
  await tela.findByText('Cerrar');
});
