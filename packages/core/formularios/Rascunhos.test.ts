import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { RascunhoStore } from '#/core/store/caixas';
import { ArquivoDeImagem } from '#/models/despesas';
import { Formulario } from './Formulario';
import { Rascunhos } from './Rascunhos';

interface Nota {
  readonly titulo: string;
  readonly texto: string;
  /** Chosen, not typed. */
  readonly moeda: string;
  readonly dia: { readonly inicio: DataHora } | undefined;
  readonly foto: ArquivoDeImagem | undefined;
}
const VAZIA: Nota = { titulo: '', texto: '', moeda: '', dia: undefined, foto: undefined };
const nova = () =>
  new Formulario<Nota>(
    {
      titulo: { rotulo: 'nome', tipo: 'nome' },
      texto: { rotulo: 'descricao', tipo: 'paragrafo' },
      dia: { rotulo: 'despesa_data', noRascunho: true },
      foto: { rotulo: 'comprovante', noRascunho: true },
      moeda: { rotulo: 'moeda_base' },
    },
    VAZIA,
  );

function cicloDeTeste() {
  const mudancas = new Emissor<boolean>();
  return {
    emSegundoPlano: false,
    ouvir: mudancas.ouvir,
    mudar(emSegundoPlano: boolean) {
      this.emSegundoPlano = emSegundoPlano;
      mudancas.emitir(emSegundoPlano);
    },
  };
}

test('what was typed when the app was ended is there again, until people save it or leave it', async () => {
  const store = new RascunhoStore(armazemEmMemoria());
  const guardado = async () => (await store.fetchByKey('nota'))?.textos;
  const ciclo = cicloDeTeste();
  /** Each is a start of the app: the former one has just stopped. */
  const abrir = () => {
    const formulario = nova();
    return { formulario, ...new Rascunhos(store, ciclo).acompanhar('nota', formulario) };
  };

  const primeira = abrir();
  primeira.formulario.alterar('titulo', 'Táxi');
  primeira.formulario.alterar('texto', 'Ida');
  primeira.formulario.alterar('moeda', 'BRL');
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
  ciclo.mudar(true);
  segunda.formulario.alterar('texto', 'Mais uma');
  segunda.fechar();
  await vi.waitFor(async () => expect(await guardado()).toEqual({ titulo: 'Táxi', texto: 'Mais uma' }));

  ciclo.mudar(false);
  const terceira = abrir();
  await vi.waitFor(() => expect(terceira.formulario.valores.texto).toBe('Mais uma'));
  terceira.fechar();
  await vi.waitFor(async () => expect(await guardado()).toBeUndefined());
});

test('a chosen day and a picture are kept, too; the picture is written once, and goes with its draft', async () => {
  const store = new RascunhoStore(armazemEmMemoria());
  const abrir = () => {
    const formulario = nova();
    const rascunhos = new Rascunhos(store, cicloDeTeste());
    return { formulario, ...rascunhos.acompanhar('nota', formulario) };
  };
  const guardados = async () => (await store.fetchAll()).map(({ textos, foto }) => foto?.name ?? textos);
  const primeira = abrir();
  await primeira.preenchido;
  const dia = { inicio: DataHora.de(2026, 3, 5, 23, 50) };
  const imagem = new Uint8Array(100_000).fill(7);
  primeira.formulario.alterar('dia', dia);
  primeira.formulario.alterar('foto', new ArquivoDeImagem({ name: 'recibo.jpg', imagem }));
  await vi.waitFor(async () => expect(await guardados()).toEqual([{ dia }, 'recibo.jpg']));

  const gravar = vi.spyOn(store, 'put');
  const segunda = abrir();
  await segunda.preenchido;
  const { foto } = segunda.formulario.valores;
  expect([segunda.formulario.valores.dia, foto?.name, foto?.imagem]).toEqual([dia, 'recibo.jpg', imagem]);
  segunda.formulario.alterar('texto', 'Ida');
  await vi.waitFor(async () => expect(await guardados()).toEqual([{ texto: 'Ida', dia }, 'recibo.jpg']));
  expect(gravar.mock.calls.filter(([rascunho]) => rascunho.foto)).toEqual([]);

  segunda.formulario.guardado();
  await vi.waitFor(async () => expect(await guardados()).toEqual([]), { timeout: 200 });
  // Whoever still has the picture can read it.
  expect(foto?.imagem).toEqual(imagem);
});

test('when people leave the app, all is written at once: its timers may stand still from then on', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const store = new RascunhoStore(armazemEmMemoria());
  const ciclo = cicloDeTeste();
  const rascunhos = new Rascunhos(store, ciclo);
  const formulario = nova();
  const { preenchido, fechar } = rascunhos.acompanhar('nota', formulario);
  await preenchido;
  const guardado = async () => (await rascunhos.ler('nota'))['texto'];
  formulario.alterar('texto', 'Ida');
  formulario.alterar('texto', 'Ida e vol');
  expect(await guardado()).toBeUndefined();
  ciclo.mudar(true);
  expect(await guardado()).toBe('Ida e vol');
  // The keyboard's last letters may come later.
  formulario.alterar('texto', 'Ida e volta');
  expect(await guardado()).toBe('Ida e volta');
  // The system has ended the screen, but its end is only told on the return.
  setTimeout(fechar);
  ciclo.mudar(false);
  vi.runAllTimers();
  expect(await guardado()).toBe('Ida e volta');
  fechar();
  expect(await guardado()).toBeUndefined();
});
