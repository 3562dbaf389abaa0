/*
 * Runs an outbox against a simulated phone and back-end, and checks that records arrive once, with
 * their last changes and under the right person. Aparelho keeps a disk in memory and a
 * Destinatario across restarts, while each restart makes a new Vida, store, caderno and Recados.
 * Every disk write and request first takes a step from its Vida, so a test can kill the app
 * between any two of them. Requests take their answers in order from destinatario.respostas, and
 * what the back-end got is read from pedidos and recados. One test tries random sequences of
 * operations; the others each play through one situation.
 */
import fc from 'fast-check';
import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { GeneralException, RecusaException } from '#/base/falhas';
import { SILENCIO } from '#/core/http/silencio';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { caixa } from '#/core/store/LocalStore';
import { Justificativa } from '#/models/politicas';
import { Sessao } from '#/models/sessao';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import type { Arquivos } from '#/platform/arquivos.tipos';
import { CadernoDeSaida } from './CadernoDeSaida';
import { CaixaDeSaida } from './CaixaDeSaida';

vi.spyOn(console, 'log').mockReturnValue();
const avisos = vi.spyOn(console, 'error').mockReturnValue();

// Most of these tests send again at once what got no answer.
const { rescaldo } = SILENCIO;
// This object is shared by all tests here. A test that needs another value has to put back 0 when
// it finishes, or later tests would wait before they send again.
SILENCIO.rescaldo = 0;

class RecadoStore extends caixa('Recados', Justificativa, { keyOf: ({ id }) => id, deSaida: true }) {}

/** One run of the app. After it was killed, nothing that it still does has any effect. */
class Vida {
  /** How many writes and requests it can still make before it is killed. */
  passos = Number.POSITIVE_INFINITY;
  /**
   * Has to be declared before morte. Fields are initialized in order, and the promise's function
   * runs at once, so a later initializer would replace the resolver with the empty function and a
   * kill would never be noticed.
   */
  morrer: () => void = () => {};
  readonly morte = new Promise<void>((resolver) => {
    this.morrer = resolver;
  });

  /**
   * With passos at 2, two calls go through; the third resolves morte and then waits for a promise
   * that never settles, so nothing after it in the caller runs. Infinity stays Infinity when
   * decremented, so a life without a limit never ends here.
   */
  async passo(): Promise<void> {
    if (this.passos-- > 0) return;
    this.morrer();
    await new Promise(() => {});
  }
}

/**
 * Only these methods of the disk take a step. Reading is free, since a kill during a read leaves
 * the same disk behind as one before the next write.
 */
const ESCRITAS = ['gravar', 'anexar', 'cortar', 'renomear', 'apagar'];

/**
 * The step comes before the write, so a killed write leaves the disk untouched rather than half
 * changed. Locks are granted at once and their release does nothing, because a killed life hangs
 * and could never give one back to the next.
 */
const discoDe = (disco: ArquivosEmMemoria, vida: Vida): Arquivos =>
  new Proxy(disco, {
    get: (_, nome: keyof Arquivos) => {
      if (nome === 'travar') return async () => async () => {};
      return async (...argumentos: never[]) => {
        if (ESCRITAS.includes(nome)) await vida.passo();
        return (disco[nome] as (...dados: never[]) => unknown)(...argumentos);
      };
    },
  });

/**
 * What happens to one request. 'aceita' stores and answers. 'perde' stores, but the answer is
 * lost; 'cala' does the same after a silence. 'demora' stores new records only when terminar is
 * called, and acts like 'perde' on corrections and deletions. 'recusa' and 'falha' store nothing:
 * the first throws a refusal, the second looks like a lost connection.
 */
type Resposta = 'aceita' | 'perde' | 'demora' | 'cala' | 'recusa' | 'falha';
class NaoException extends RecusaException {}
/**
 * Lets one turn of the event loop pass, so that promises that are ready can go on.
 */
const ticar = () => new Promise((pronto) => setImmediate(pronto));

/** A back-end that stores everything that it gets, even twice, with its sender. */
class Destinatario {
  /**
   * Who is logged in. Aparelho builds its session from this, so assigning another number is the
   * same as a logout followed by a login.
   */
  pessoa = 1;
  /**
   * Each request takes the first one; when none are left, requests are accepted.
   */
  respostas: Resposta[] = [];
  /** Whether a refusal is final, so that people have to change the record. */
  recusaDeVez = false;
  recados: { id: number; dono: number; recado: Justificativa }[] = [];
  /** What it still works on, although the connection has broken. */
  readonly #demorados: (() => void)[] = [];
  #ids = 0;
  /**
   * The numbers in each request, in order of arrival. Corrections are in here too, and a deletion
   * adds an empty list.
   */
  readonly pedidos: number[][] = [];
  #aoReceber: () => void = () => {};
  /** The answer waits for this promise. */
  silencio: Promise<unknown> = new Promise((pronto) => setTimeout(pronto, 20));

  /**
   * Doesn't look for duplicates, so a record that was sent twice is seen as two entries.
   */
  guardar(itens: readonly Justificativa[], dono = this.pessoa): void {
    for (const recado of itens) this.recados.push({ id: this.#ids++, dono, recado });
  }

  /**
   * Taking everything out of the list before running it ensures that each late request is stored
   * only once.
   */
  terminar(): void {
    for (const guardar of this.#demorados.splice(0)) guardar();
  }

  /** Resolves while the next request is being carried out. */
  pedido(): Promise<void> {
    // There is room for one waiting caller: a second call replaces the resolver of the first. Call
    // it before the request arrives, since it doesn't look back at earlier ones.
    return new Promise((resolver) => {
      this.#aoReceber = resolver;
    });
  }

  /** Only new records may take long, such as while it reads a photo. */
  async receber(vida: Vida, numeros: number[], guardar: () => void, novos = false): Promise<void> {
    // A kill here means that the request never left the phone. A kill at the second step, further
    // down, means that the back-end has done its work but the app never learns of it.
    await vida.passo();
    // Remembered to compare at the end: if somebody else has logged in meanwhile, even an accepted
    // request ends without an answer.
    const { pessoa } = this;
    this.pedidos.push(numeros);
    this.#aoReceber();
    const resposta = this.respostas.shift() ?? 'aceita';
    if (resposta === 'demora' && novos) this.#demorados.push(guardar);
    else if (!['recusa', 'falha'].includes(resposta)) guardar();
    if (resposta === 'cala') await this.silencio;
    await ticar();
    await vida.passo();
    // What it refuses to delete stays there, which isn't what these tests are about.
    if (resposta === 'recusa' && numeros.length) throw new NaoException('Não');
    if (resposta !== 'aceita' || pessoa !== this.pessoa) throw new GeneralException('Sem resposta');
  }
}

interface Chegado {
  readonly id: number;
  readonly recado: Justificativa;
}

class Recados extends CaixaDeSaida<Justificativa, Chegado> {
  /**
   * Makes the numbers predictable. For an empty box, novoNumero calculates max(-1) + 1 = 0, which
   * is below 2 ** 20, and then takes max(0, 0), so the tests see 0, 1, 2 and so on.
   */
  protected override readonly primeiroNumero = 0;

  constructor(
    store: RecadoStore,
    caderno: CadernoDeSaida,
    private readonly vida: Vida,
    private readonly destinatario: Destinatario,
    protected override readonly paciencia: number | undefined,
  ) {
    super(store, caderno);
  }

  /**
   * aoNumerar gets the number while the record is being made, before it is returned for storing.
   * So a test knows the number even if the app is killed during the write, and can hold the record
   * before any run sees it.
   */
  escrever(idPlano: number, descricao: string, aoNumerar?: (numero: number) => void): Promise<Justificativa> {
    return this.adicionar((id) => {
      aoNumerar?.(id);
      return new Justificativa({ id, idPlano, descricao });
    });
  }
  corrigirTexto(id: number, mudancas: Partial<Pick<Justificativa, 'descricao' | 'justificativaLivre'>>) {
    return this.alterar(id, (atual) => atual.copyWith(mudancas));
  }

  protected override grupoDe({ idPlano }: Justificativa) {
    return idPlano;
  }
  /** The description alone wouldn't identify a message. */
  protected override sinalDe({ id, descricao }: Justificativa) {
    // A new descricao therefore changes the sinal of a record, while a new justificativaLivre
    // doesn't. The random test changes both fields, to cover both cases.
    return `${id} ${descricao}`;
  }
  protected override corresponde(sinal: string, { recado }: Chegado) {
    return sinal === this.sinalDe(recado);
  }
  /**
   * Counts as a step, like a request, but isn't listed in pedidos. Signals that weren't found are
   * missing from the map.
   */
  protected override async procurar(sinais: readonly string[]) {
    await this.vida.passo();
    await ticar();
    const { recados } = this.destinatario;
    return new Map(
      recados
        .map((chegado) => [this.sinalDe(chegado.recado), chegado] as const)
        .filter(([sinal]) => sinais.includes(sinal)),
    );
  }
  protected override enviarGrupo(itens: readonly Justificativa[]) {
    const { destinatario } = this;
    const numeros = itens.map(({ id }) => id ?? -1);
    // Taken now, because a delayed request may be stored after somebody else has logged in, and
    // has to keep its real sender.
    const { pessoa } = destinatario;
    return destinatario.receber(this.vida, numeros, () => destinatario.guardar(itens, pessoa), true);
  }
  protected override corrigir(recado: Justificativa, { id }: Chegado) {
    const { destinatario } = this;
    return destinatario.receber(this.vida, [recado.id ?? -1], () => {
      const chegado = destinatario.recados.find((cada) => cada.id === id);
      if (chegado) chegado.recado = recado;
    });
  }
  protected override desfazer({ id }: Chegado) {
    const { destinatario } = this;
    // The empty list of numbers makes a refused deletion end as a request without an answer, not
    // as a NaoException.
    return destinatario.receber(this.vida, [], () => {
      destinatario.recados = destinatario.recados.filter((cada) => cada.id !== id);
    });
  }
  /**
   * Only a refusal gives a changed copy, in which excluida stands for the reason. For other
   * failures undefined leaves the record as it is, to be sent again.
   */
  protected override recusado(recado: Justificativa, erro: unknown) {
    return erro instanceof NaoException ? recado.copyWith({ excluida: true }) : undefined;
  }
  protected override soPessoasResolvem() {
    return this.destinatario.recusaDeVez;
  }
}

/** A phone with its back-end. */
class Aparelho {
  readonly destinatario = new Destinatario();
  readonly #disco = new ArquivosEmMemoria();
  vida!: Vida;
  store!: RecadoStore;
  caderno!: CadernoDeSaida;
  saida: Recados;

  /**
   * `paciencia` is how many milliseconds a run waits for a group that doesn't answer. When not
   * given, as long as in the app.
   */
  constructor(public paciencia?: number) {
    this.saida = this.reabrir();
  }

  get sessao(): Sessao {
    return new Sessao({ accessToken: '', licenciado: 121, idUsuario: this.destinatario.pessoa });
  }

  /** Kills the app and starts it again. */
  reabrir(): Recados {
    // The old life may still have runs in progress. With no steps left, they hang at their next
    // write or request and can't disturb the new life on the same disk.
    if (this.vida) this.vida.passos = 0;
    this.vida = new Vida();
    const armazem = armazemEmMemoria({ arquivos: discoDe(this.#disco, this.vida) });
    this.store = new RecadoStore(armazem);
    this.caderno = new CadernoDeSaida(armazem, async () => this.sessao, [RecadoStore]);
    this.saida = new Recados(this.store, this.caderno, this.vida, this.destinatario, this.paciencia);
    return this.saida;
  }
}

/**
 * Chooses among the records that the present person has at that moment, by remainder: 5 with three
 * records gives index 2.
 */
const qual = fc.nat(5);
const operacao = fc.oneof(
  { weight: 3, arbitrary: fc.record({ caso: fc.constant('escrever' as const), grupo: fc.nat(2) }) },
  {
    weight: 3,
    arbitrary: fc.record({
      caso: fc.constant('mudar' as const),
      qual,
      campo: fc.constantFrom('descricao' as const, 'justificativaLivre' as const),
    }),
  },
  { weight: 3, arbitrary: fc.record({ caso: fc.constant('enviar' as const) }) },
  { weight: 2, arbitrary: fc.record({ caso: fc.constant('esperar' as const), vezes: fc.nat(4) }) },
  {
    weight: 2,
    arbitrary: fc.record({
      caso: fc.constant('responder' as const),
      respostas: fc.array(
        fc.constantFrom<Resposta>('aceita', 'perde', 'demora', 'demora', 'cala', 'recusa', 'falha'),
        { maxLength: 4 },
      ),
    }),
  },
  {
    weight: 2,
    arbitrary: fc.record({ caso: fc.constant('passar' as const), ms: fc.constantFrom(0, 20_000) }),
  },
  fc.record({ caso: fc.constantFrom('remover' as const, 'segurar' as const, 'enviarUm' as const), qual }),
  { weight: 2, arbitrary: fc.record({ caso: fc.constant('cair' as const), passos: fc.nat(8) }) },
  fc.record({ caso: fc.constant('entrar' as const), pessoa: fc.constantFrom(1, 2) }),
);

/** A record that was written, and the states that it may have now. */
interface Escrito {
  readonly dono: number;
  readonly numero: number;
  /**
   * More than one if the app was killed during a change, as nobody can tell whether it was stored.
   */
  estados: string[];
  /** Whether the app was killed while the record was written or deleted, so that both is possible. */
  talvez: boolean;
  removido: boolean;
}
/**
 * The texts are v1, v2 and so on, without a slash, so that the state can be split again into its
 * two fields.
 */
const estadoDe = ({ descricao, justificativaLivre = '' }: Justificativa) =>
  `${descricao}/${justificativaLivre}`;

test('rules 1, 2, 3 and 7: captured records arrive once and with their last changes, whatever happens on the way', async () => {
  let relogio = Date.now();
  // Only the clock of the app is replaced, so that 20 seconds can pass at once. Real timers go on
  // as usual.
  const agora = vi.spyOn(DataHora, 'agora').mockImplementation(() => DataHora.deInstante(relogio));
  SILENCIO.rescaldo = rescaldo;
  onTestFinished(() => {
    agora.mockRestore();
    SILENCIO.rescaldo = 0;
  });
  await fc.assert(
    fc.asyncProperty(fc.array(operacao, { maxLength: 60, size: 'max' }), async (operacoes) => {
      const aparelho = new Aparelho(2);
      const { destinatario } = aparelho;
      const escritos: Escrito[] = [];
      const envios: Promise<unknown>[] = [];
      let versao = 0;
      /** The back-end ends what it still works on, and so much time passes. */
      const passar = (ms: number) => {
        // Late work is stored in the same step in which the clock moves. Otherwise something could
        // still arrive after the time in which the app has to expect it.
        destinatario.terminar();
        relogio += ms;
      };

      /** Makes a change. If the app is killed meanwhile, it may have happened or not. */
      const mudar = async (fazer: () => Promise<unknown>, feito: () => void, talvezFeito: () => void) => {
        // Keep this life, as reabrir replaces aparelho.vida. A killed change never settles, so
        // without the race against morte the test would hang.
        const { vida } = aparelho;
        const fim = await Promise.race([fazer().then(() => 'feito'), vida.morte.then(() => 'morto')]);
        if (fim === 'feito') feito();
        else {
          talvezFeito();
          aparelho.reabrir();
        }
      };

      for (const op of operacoes) {
        const { saida } = aparelho;
        const meus = escritos.filter(
          ({ dono, talvez, removido }) => dono === destinatario.pessoa && !talvez && !removido,
        );
        // Without records of one's own, the remainder by 1 is 0 and meus[0] is undefined, so the
        // operation is skipped.
        const escrito = 'qual' in op ? meus[op.qual % (meus.length || 1)] : undefined;
        versao++;
        if (op.caso === 'escrever') {
          const texto = `v${versao}`;
          let numero = -1;
          const anotar = (talvez: boolean) => {
            // Numbers may not come back, not even for another person or after a kill. It stays -1
            // if the app was killed before the record got one, and then there is nothing to
            // remember.
            expect(escritos.map((cada) => cada.numero)).not.toContain(numero);
            if (numero < 0) return;
            escritos.push({
              dono: destinatario.pessoa,
              numero,
              estados: [`${texto}/`],
              talvez,
              removido: false,
            });
          };
          await mudar(
            () =>
              saida.escrever(op.grupo, texto, (dado) => {
                numero = dado;
              }),
            () => anotar(false),
            () => anotar(true),
          );
        } else if (op.caso === 'mudar' && escrito) {
          let novo: Justificativa | undefined;
          const texto = `v${versao}`;
          // Worked out beforehand for each possible state: 'v1/' becomes 'v2/' with a new
          // descricao, or 'v1/v2' with a new justificativaLivre. If the app is killed, these are
          // added to the old states.
          const depois = escrito.estados.map((antes) => {
            const [descricao, resto] = antes.split('/');
            return op.campo === 'descricao' ? `${texto}/${resto}` : `${descricao}/${texto}`;
          });
          await mudar(
            async () => {
              novo = await saida.corrigirTexto(escrito.numero, { [op.campo]: texto });
            },
            () => {
              // The returned record settles which state is real. If it is undefined, nothing was
              // changed and the earlier states remain possible.
              if (novo) escrito.estados = [estadoDe(novo)];
            },
            () => escrito.estados.push(...depois),
          );
        } else if (op.caso === 'remover' && escrito) {
          let estava = false;
          await mudar(
            async () => {
              estava = await saida.remover(escrito.numero);
            },
            () => {
              // If it was no longer in the box, it counts as sent and still has to be found at the
              // back-end in the end.
              escrito.removido = estava;
            },
            () => {
              escrito.talvez = true;
            },
          );
        } else if (op.caso === 'segurar' && escrito) {
          const soltar = saida.segurar(escrito.numero);
          envios.push(ticar().then(ticar).then(soltar));
        } else if (op.caso === 'enviar') envios.push(saida.sincronizar().catch(() => {}));
        else if (op.caso === 'enviarUm' && escrito) {
          // Not awaited, so that the next operations happen while it is being sent. Failures are
          // expected here; what counts is what has arrived in the end.
          envios.push(saida.enviarUm(escrito.numero).catch(() => {}));
        } else if (op.caso === 'esperar') for (let i = 0; i < op.vezes; i++) await ticar();
        else if (op.caso === 'passar') passar(op.ms);
        else if (op.caso === 'responder') destinatario.respostas = [...op.respostas];
        else if (op.caso === 'cair') aparelho.vida.passos = op.passos;
        else if (op.caso === 'entrar') {
          await ticar();
          destinatario.pessoa = op.pessoa;
        }
      }

      destinatario.respostas = [];
      // Has to come before reabrir, which passes the value on to the new outbox.
      aparelho.paciencia = undefined;
      // These 20 seconds have to cover SILENCIO.rescaldo, or the last runs would leave records
      // waiting and the boxes wouldn't be empty.
      passar(20_000);
      const saida = aparelho.reabrir();
      for (const pessoa of [1, 2]) {
        await ticar();
        destinatario.pessoa = pessoa;
        await saida.sincronizar();
        expect(await saida.consultar()).toEqual([]);
      }
      for (const { numero, dono, estados, talvez, removido } of escritos) {
        const chegados = destinatario.recados.filter(({ recado }) => recado.id === numero);
        if (removido) expect(chegados).toEqual([]);
        if (removido || (talvez && !chegados.length)) continue;
        // Comparing the whole list of owners also finds duplicates: two arrivals would give [1, 1]
        // instead of [1].
        expect(chegados.map((chegado) => chegado.dono)).toEqual([dono]);
        if (!talvez) expect(estados).toContain(chegados.map(({ recado }) => estadoDe(recado))[0]);
      }
    }),
    { numRuns: 300, interruptAfterTimeLimit: 8000 },
  );
}, 20_000);

const textos = async (saida: Recados) => (await saida.consultar()).map(({ descricao }) => descricao);

test('rule 2: numbers begin at 0 and go on after a restart, an emptied box and a logout', async () => {
  const aparelho = new Aparelho();
  const { saida } = aparelho;
  const primeiros = await Promise.all([saida.escrever(1, 'a'), saida.escrever(1, 'b')]);
  expect(primeiros.map(({ id }) => id)).toEqual([0, 1]);
  await saida.sincronizar();
  expect((await aparelho.reabrir().escrever(1, 'c')).id).toBe(2);
  // Nobody else has notes, so whole boxes are deleted, but the box with the last numbers isn't
  // among them. It still says 2, so the next record gets 3.
  await aparelho.caderno.apagarDe(aparelho.sessao);
  expect(await textos(aparelho.saida)).toEqual([]);
  expect((await aparelho.saida.escrever(1, 'd')).id).toBe(3);
});

test('developers read which outbox nobody sends', async () => {
  const { saida } = new Aparelho();
  // Earlier tests may have left warnings in the shared spy.
  avisos.mockClear();
  await saida.escrever(1, 'a');
  expect(avisos.mock.calls).toEqual([[expect.stringContaining('Recados')]]);
  saida.pendencias.ouvir(() => {});
  await saida.escrever(1, 'b');
  expect(avisos).toHaveBeenCalledOnce();
  expect(await textos(saida)).toEqual(['a', 'b']);
});

test('rule 3: nothing is sent again while the back-end may still be working on it', async () => {
  SILENCIO.rescaldo = 200;
  onTestFinished(() => {
    SILENCIO.rescaldo = 0;
  });
  const { saida, destinatario } = new Aparelho();
  const { id = -1 } = await saida.escrever(1, 'a');
  destinatario.respostas = ['demora'];
  await expect(saida.sincronizar()).rejects.toThrow('Sem resposta');
  // Ends without an error and without a request, as the 200 milliseconds aren't over.
  await saida.sincronizar();
  expect(await textos(saida)).toEqual(['a']);
  // People look at its progress.
  const envio = saida.enviarUm(id);
  destinatario.terminar();
  await envio;
  expect(await textos(saida)).toEqual([]);
  // There was no second request: enviarUm waited, and then found the record at the back-end.
  expect(destinatario.pedidos).toEqual([[id]]);
});

test('rule 4: simultaneous calls share one run, which looks again for what came meanwhile', async () => {
  const { saida, destinatario } = new Aparelho();
  await saida.escrever(1, 'a');
  await saida.escrever(2, 'b');
  await saida.escrever(1, 'c');
  const envio = Promise.all([saida.sincronizar(), saida.sincronizar(), saida.sincronizar()]);
  await destinatario.pedido();
  await saida.escrever(1, 'd');
  await Promise.all([envio, saida.sincronizar()]);
  // 'a' and 'c' share plan 1 and go together. 'd' has the same plan, but came when that request
  // was already on its way, so the same run sends it afterwards.
  expect(destinatario.pedidos).toEqual([[0, 2], [1], [3]]);
});

test('rule 5: a refused group keeps its reason, a failure is thrown at the end, and the other groups are sent', async () => {
  const { saida, destinatario } = new Aparelho();
  const contados: Record<string, readonly string[]> = {};
  for (const mudanca of ['aceitos', 'recusados'] as const) {
    saida.quando(mudanca, (itens) => {
      contados[mudanca] = [...(contados[mudanca] ?? []), ...itens.map(({ descricao }) => descricao)];
    });
  }
  // The index serves as the plan, so each text is a group of its own and takes one answer:
  // refused, failed, and accepted by default.
  for (const [grupo, texto] of ['recusado', 'falhou', 'foi'].entries()) await saida.escrever(grupo, texto);
  destinatario.respostas = ['recusa', 'falha'];
  await expect(saida.sincronizar()).rejects.toThrow('Sem resposta');
  expect((await saida.consultar()).map(({ descricao, excluida }) => [descricao, excluida])).toEqual([
    ['recusado', true],
    ['falhou', undefined],
  ]);
  expect(contados).toEqual({ recusados: ['recusado'], aceitos: ['foi'] });

  // This refusal isn't final, so the refused record is tried again and takes this answer; 'falhou'
  // is then accepted.
  destinatario.respostas = ['recusa'];
  await saida.sincronizar();
  expect(await textos(saida)).toEqual(['recusado']);
});

test('rule 5: a record that waits for people has a reason, whenever the app was killed', async () => {
  // Each round lets the app die one step later in the run, to cover the moments before and after
  // the refusal is stored.
  for (let passos = 0; passos < 7; passos++) {
    const aparelho = new Aparelho();
    const { destinatario, vida } = aparelho;
    await aparelho.saida.escrever(1, 'a');
    destinatario.recusaDeVez = true;
    destinatario.respostas = ['recusa'];
    vida.passos = passos;
    // After a kill the run never settles, so morte has to end the wait; with enough steps, the run
    // ends by itself.
    await Promise.race([aparelho.saida.sincronizar(), vida.morte]);
    const saida = aparelho.reabrir();
    destinatario.respostas = [];
    await saida.sincronizar();
    expect((await saida.consultar()).filter(({ excluida }) => !excluida)).toEqual([]);
  }
});

test('rule 5: a run doesn’t send a record that was refused after the run began', async () => {
  const { saida, destinatario } = new Aparelho();
  await saida.escrever(0, 'cala');
  const { id = -1 } = await saida.escrever(1, 'recusado');
  let responder = () => {};
  destinatario.silencio = new Promise<void>((pronto) => {
    responder = pronto;
  });
  destinatario.recusaDeVez = true;
  destinatario.respostas = ['cala', 'recusa'];
  const envio = saida.sincronizar();
  await destinatario.pedido();
  // Sent on its own while the run still waits for the first group. The run had already begun, so
  // it has to notice this refusal before it comes to the second group.
  await expect(saida.enviarUm(id)).rejects.toThrow(RecusaException);
  responder();
  await expect(envio).rejects.toThrow('Sem resposta');
  expect(destinatario.pedidos).toEqual([[0], [1]]);
});

test('rule 5: a group without an answer lets the others pass, and is checked as soon as its request has ended', async () => {
  const { saida, destinatario } = new Aparelho(20);
  for (const [grupo, texto] of ['cala', 'foi'].entries()) await saida.escrever(grupo, texto);
  let desistir = () => {};
  destinatario.silencio = new Promise<void>((pronto) => {
    desistir = pronto;
  });
  destinatario.respostas = ['cala'];
  await saida.sincronizar();
  expect(await textos(saida)).toEqual(['cala']);
  // People go on writing offline.
  await saida.escrever(2, 'depois');
  await saida.sincronizar();
  expect(await textos(saida)).toEqual(['cala']);

  // Listen before the request is ended, or the notification could be missed.
  const livre = new Promise<void>((pronto) => void saida.pendencias.ouvir(pronto));
  desistir();
  await livre;
  await saida.sincronizar();
  expect(await textos(saida)).toEqual([]);
  // 'cala' was stored before the silence, so the last run finds it there and doesn't send it
  // again.
  expect(destinatario.pedidos).toEqual([[0], [1], [2]]);
});

test('rule 6: an open record stays, even if it was being sent; only who has it open may send it', async () => {
  const { saida, destinatario } = new Aparelho();
  let soltar = () => {};
  const { id = -1 } = await saida.escrever(1, 'a', (numero) => {
    // Held before it is stored, so that no run can find it free.
    soltar = saida.segurar(numero);
  });
  await saida.sincronizar();
  expect(destinatario.pedidos).toEqual([]);

  destinatario.respostas = ['recusa'];
  await expect(saida.enviarUm(id)).rejects.toThrow(RecusaException);
  soltar();
  const envio = saida.sincronizar();
  await destinatario.pedido();
  soltar = saida.segurar(id);
  await envio;
  // The back-end has accepted 'a', but the record was opened during the request and so has to stay
  // for further changes.
  expect(await textos(saida)).toEqual(['a']);
  await saida.corrigirTexto(id, { descricao: 'b' });
  soltar();
  await saida.sincronizar();
  expect(await textos(saida)).toEqual([]);
  // One entry, so the change to 'b' corrected what had already arrived instead of adding a second
  // message.
  expect(destinatario.recados.map(({ recado }) => recado.descricao)).toEqual(['b']);
});

test('rule 7: people see only their own records; those of an earlier version belong to the first user, and may have been sent', async () => {
  const aparelho = new Aparelho();
  const { saida, destinatario } = aparelho;
  const antigos = ['chegou', 'falta'].map(
    (descricao, i) => new Justificativa({ id: i + 4, idPlano: 1, descricao }),
  );
  // Written straight to the store, without a note on its owner, as an earlier version would have
  // left them.
  await aparelho.store.add(antigos);
  destinatario.guardar(antigos.slice(0, 1));
  expect(await textos(saida)).toEqual(['chegou', 'falta']);

  destinatario.pessoa = 2;
  // The numbers 4 and 5 are taken, although this person can't see them: max(-1, 4, 5) + 1 = 6.
  expect((await saida.escrever(1, 'da outra')).id).toBe(6);
  expect(await saida.corrigirTexto(5, { descricao: 'x' })).toBeUndefined();
  await saida.remover(5);
  // Without a session this deletes only records that have no owner. The old ones already belong to
  // person 1, so they stay.
  await aparelho.caderno.apagarDe(undefined);
  await aparelho.caderno.apagarDe(aparelho.sessao);
  expect(await textos(saida)).toEqual([]);

  destinatario.pessoa = 1;
  await saida.sincronizar();
  // Number 4 was found at the back-end and 6 was deleted with its owner's records, so only 5 is
  // sent.
  expect(destinatario.pedidos).toEqual([[5]]);
  expect(await textos(saida)).toEqual([]);
});
