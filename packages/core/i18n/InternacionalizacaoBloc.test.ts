/*
 * Drives the bloc with real repositories over a store in memory, and waits for its state because
 * events are handled asynchronously. The language in use is a module variable: each start sets it
 * to the device's language, and it is put back after each test. Only the store carries a choice
 * from one start to the next.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { caixa } from '#/core/store/LocalStore';
import { Idioma, MensagemInternacionalizada } from '#/models/app';
import { IdiomaRepository } from './IdiomaRepository';
import { InternacionalizacaoBloc } from './InternacionalizacaoBloc';
import { MensagensRepository } from './MensagensRepository';
import { type CodigoDoIdioma, translate, usarIdioma } from './traducoes';

class IdiomaStore extends caixa('idiomaPadrao', Idioma) {}
class MensagemStore extends caixa('mensagensInternacionalizacao', MensagemInternacionalizada, {
  keyOf: ({ key }: MensagemInternacionalizada) => key,
}) {}

/** A phone whose store outlives the app's starts. */
function telefone(idiomaDoAparelho: CodigoDoIdioma) {
  const armazem = armazemEmMemoria();
  const idiomas = new IdiomaStore(armazem);
  const mensagens = new MensagemStore(armazem);
  const iniciar = () => {
    // Without this, a second start would find the language that the first one left in the module
    // variable, and would prove nothing about the store.
    usarIdioma(idiomaDoAparelho);
    const bloc = new InternacionalizacaoBloc(
      new IdiomaRepository(idiomas),
      new MensagensRepository(mensagens),
    );
    bloc.enviar({ tipo: 'CarregarTraducoesEvent' });
    return bloc;
  };
  return { idiomas, mensagens, iniciar };
}

const falando = (bloc: InternacionalizacaoBloc, idioma: CodigoDoIdioma) =>
  vi.waitFor(() => expect(bloc.state).toEqual({ tipo: 'TraducoesCarregadas', idioma }));

afterEach(() => usarIdioma('pt-br'));

test('the app speaks the device’s language until another is chosen, and keeps the choice', async () => {
  const { iniciar, idiomas, mensagens } = telefone('es-es');
  const bloc = iniciar();
  await falando(bloc, 'es-es');
  // In capitals, since the bloc must lower the code before idiomaDoSistema compares it with "pt".
  bloc.enviar({ tipo: 'AlterarIdiomaEvent', codigo: 'PT-BR' });
  await falando(bloc, 'pt-br');
  expect(translate('sair')).toBe('Sair');
  expect((await idiomas.fetch())?.nomeNativo).toBe('Português');
  expect((await mensagens.fetchByKey('sair'))?.mensagem).toBe('Sair');

  // Spied only now, so that the writes of the first start don't count.
  const escrever = vi.spyOn(mensagens, 'save');
  await falando(iniciar(), 'pt-br');
  expect(escrever).not.toHaveBeenCalled();
});

test('a language that is asked for while the app still starts is not lost', async () => {
  const { iniciar, idiomas } = telefone('pt-br');
  const bloc = iniciar();
  // Nothing is awaited after the start, so this event arrives while the first is under way. "de"
  // has no texts and becomes "en-gb".
  bloc.enviar({ tipo: 'AlterarIdiomaEvent', codigo: 'de' });
  await falando(bloc, 'en-gb');
  expect((await idiomas.fetch())?.codigo).toBe('en-gb');
});

test('a store that fails is reported, and the texts stay', async () => {
  const { iniciar, idiomas } = telefone('es-es');
  // The read fails before the bloc has set a language, so the device's Spanish stays in use.
  vi.spyOn(idiomas, 'fetch').mockRejectedValue(new Error('disk full'));
  const bloc = iniciar();
  await vi.waitFor(() => expect(bloc.state.tipo).toBe('FalhaAoCarregarTraducoes'));
  expect(translate('sair')).toBe('Salir');
});
