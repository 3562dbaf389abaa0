import { expect, test, vi } from 'vitest';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { RascunhoStore } from '#/core/store/caixas';
import { Formulario } from './Formulario';
import { Rascunhos } from './Rascunhos';

interface Nota {
  readonly titulo: string;
  readonly texto: string;
  /** Chosen, not typed. */
  readonly moeda: string;
  readonly dia: { readonly numero: number } | undefined;
}
const VAZIA: Nota = { titulo: '', texto: '', moeda: '', dia: undefined };
const nova = () =>
  new Formulario<Nota>(
    {
      titulo: { rotulo: 'nome', tipo: 'nome' },
      texto: { rotulo: 'descricao', tipo: 'paragrafo' },
      dia: { rotulo: 'despesa_data' },
      moeda: { rotulo: 'moeda_base' },
    },
    VAZIA,
  );

test('what was typed when the app was ended is there again, until people save it or leave it', async () => {
  const store = new RascunhoStore(armazemEmMemoria());
  const guardado = async () => (await store.fetchByKey('nota'))?.textos;
  const ciclo = { emSegundoPlano: false };
  /** Each is a start of the app: the former one has just stopped. */
  const abrir = () => {
    const formulario = nova();
    return { formulario, fechar: new Rascunhos(store, ciclo).acompanhar('nota', formulario) };
  };

  const primeira = abrir();
  primeira.formulario.alterar('titulo', 'Táxi');
  primeira.formulario.alterar('texto', 'Ida');
  primeira.formulario.alterar('moeda', 'BRL');
  primeira.formulario.alterar('dia', { numero: 3 });
  await vi.waitFor(async () => expect(await guardado()).toEqual({ titulo: 'Táxi', texto: 'Ida' }));

  const segunda = abrir();
  segunda.formulario.alterar('texto', 'Volta');
  await vi.waitFor(() =>
    expect(segunda.formulario.valores).toEqual({ ...VAZIA, titulo: 'Táxi', texto: 'Volta' }),
  );
  expect(segunda.formulario.mudou).toBe(true);
  segunda.formulario.guardado();
  // The app may be ended at any moment.
  await vi.waitFor(async () => expect(await guardado()).toBeUndefined(), { timeout: 200 });

  segunda.formulario.alterar('texto', 'Outra vez');
  await vi.waitFor(async () => expect(await guardado()).toEqual({ titulo: 'Táxi', texto: 'Outra vez' }));
  // The system ends screens in the background.
  ciclo.emSegundoPlano = true;
  segunda.formulario.alterar('texto', 'Mais uma');
  segunda.fechar();
  await vi.waitFor(async () => expect(await guardado()).toEqual({ titulo: 'Táxi', texto: 'Mais uma' }));

  ciclo.emSegundoPlano = false;
  const terceira = abrir();
  await vi.waitFor(() => expect(terceira.formulario.valores.texto).toBe('Mais uma'));
  terceira.fechar();
  await vi.waitFor(async () => expect(await guardado()).toBeUndefined());
});
