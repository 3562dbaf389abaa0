import { comPaciencia } from '#/base/comPrazo';
import { Emissor } from '#/base/Emissor';
import { falhouNoMeio, foiRecusado, statusDaFalha } from '#/base/falhas';
import type { LocalStore } from '#/core/store/LocalStore';
import type { NotaDeSaida } from '#/models/app';
import { type CadernoDeSaida, sortearNumero } from './CadernoDeSaida';
import { type Guardado, Guardados } from './Guardados';
import { Ocupados } from './Ocupados';

type Mudanca = 'adicionados' | 'alterados' | 'recusados' | 'aceitos' | 'removidos';

type Enviar<T> = (itens: readonly T[]) => Promise<unknown>;

/** What one run, or one record sent at once, meets with. */
interface Turno<T> {
  readonly enviar: Enviar<T>;
  /** Whoever has the record open sends it. */
  readonly comAbertos: boolean;
  readonly falhas: unknown[];
  readonly recusas: unknown[];
}

/**
 * What people captured on the device, until the back-end has taken it: `docs/outbox.md` has the rules. A feature's
 * repository says how its records travel; `DespesaOfflineRepository` shows it. `Chegado` is what they become.
 */
export abstract class CaixaDeSaida<T extends object, Chegado extends object = object> {
  readonly #mudancas = new Emissor<{ readonly caso: Mudanca; readonly itens: readonly T[] }>();
  /** There is something for a run to do. */
  readonly pendencias = new Emissor();
  /** The back-end has something that it didn't have, or no more. */
  readonly entregas = new Emissor();
  readonly #ocupados = new Ocupados(() => {
    if (this.#corrida) this.#pedida = true;
    else this.pendencias.emitir();
  });
  #corrida: Promise<void> | undefined;
  #pedida = false;
  readonly #guardados: Guardados<T>;
  /** Where its numbers begin: at 0 only where people read them, and something else is the signal. */
  protected readonly primeiroNumero = sortearNumero();
  /** Milliseconds for which a run waits for one group before it goes on with the next. */
  protected readonly paciencia: number | undefined;

  constructor(store: LocalStore<T, number>, caderno: CadernoDeSaida) {
    this.#guardados = new Guardados(store, caderno, (item) => this.sinalDe(item, true));
  }

  /**
   * What the back-end gives back of this record, and of no other. Notes keep it. Of an `antigo`, which an earlier version
   * of the app has left, nobody knows whether it was ever sent.
   */
  protected abstract sinalDe(item: T, antigo?: boolean): string;

  /** Whether this is the record with that signal, also when somebody has changed it there. */
  protected abstract corresponde(sinal: string, chegado: Chegado): boolean;

  /** What is there of these, each by its signal. */
  protected abstract procurar(sinais: readonly string[]): Promise<ReadonlyMap<string, Chegado>>;

  /** The back-end takes all of them or none. */
  protected abstract enviarGrupo(itens: readonly T[]): Promise<unknown>;

  /**
   * The record with the reason for its refusal, or for what went wrong at the back-end; nothing when the request has
   * merely failed.
   */
  protected abstract recusado(item: T, erro: unknown): T | undefined;

  /**
   * Records of one group travel together, each by itself where nobody says otherwise; nothing for what can't be sent.
   * No group holds up another.
   */
  protected grupoDe(_item: T, numero: number): number | undefined {
    return numero;
  }

  /** Whether the same record would be refused again and again: then it waits until people do something about it. */
  protected soPessoasResolvem(_erro: unknown): boolean {
    return false;
  }

  /**
   * What comes before a record can be sent, such as the upload of its picture. Gives the record to keep. What the
   * back-end refuses here, it refuses of the record.
   */
  protected async preparar(item: T): Promise<T> {
    return item;
  }

  /** Sends a change that was made after the record had arrived. Without it, such a change is dropped. */
  protected async corrigir(_item: T, _chegado: Chegado): Promise<unknown> {
    return undefined;
  }

  /** Deletes what had arrived when people deleted it here. Without it, that stays there. */
  protected async desfazer(_chegado: Chegado): Promise<void> {}

  /** Tells of these changes, each once it is on the disk, until the returned function is called. */
  quando(mudanca: Mudanca, ouvinte: (itens: readonly T[]) => void): () => void {
    return this.#mudancas.ouvir(({ caso, itens }) => {
      if (caso === mudanca) ouvinte(itens);
    });
  }

  /** What waits, and belongs to whoever is logged in. */
  async consultar(): Promise<readonly T[]> {
    return (await this.#guardados.consultar()).map(({ item }) => item);
  }

  /** Deletes a record, here and where it may have arrived. Gives false when it has left already. */
  async remover(numero: number): Promise<boolean> {
    const removidos: Guardado<T>[] = [];
    await this.#guardados.trocar(numero, (atual) => {
      removidos.push(atual);
      return atual.nota.enviados.length ? { nota: atual.nota.copyWith({ removido: true }) } : undefined;
    });
    this.#publicar('removidos', itensDe(removidos));
    if (removidos.some(({ nota }) => nota.enviados.length)) this.pendencias.emitir();
    return removidos.length > 0;
  }

  /**
   * People change or delete there what has arrived, while the device may still be waiting to hear of it: nothing of it
   * is left to send.
   */
  async reconhecer(chegado: Chegado): Promise<void> {
    for (const { nota } of await this.#guardados.consultar()) {
      if (!nota.enviados.some((sinal) => this.corresponde(sinal, chegado))) continue;
      const reconhecidos: T[] = [];
      await this.#guardados.trocar(nota.numero, ({ item }) => void reconhecidos.push(item));
      this.#publicar('removidos', reconhecidos);
    }
  }

  /** Has the next run send what waits for people. */
  async tentarDeNovo(numero: number): Promise<void> {
    await this.#guardados.trocar(numero, ({ item, nota }) => ({
      item,
      nota: nota.parado ? nota.copyWith({ parado: false }) : nota,
    }));
  }

  /**
   * Keeps a record here while somebody has it open, until they call what this gives. One that is being recorded is
   * held from its beginning: `adicionar` tells its number in time.
   */
  segurar(numero: number): () => void {
    return this.#ocupados.segurar(numero);
  }

  /**
   * Sends all that waits. Who asks during a run shares it, and it looks once more for what came too late. What is
   * refused stays with its reason. Any other failure is thrown once every group has had its turn. The app's postman
   * asks for it (`Carteiro.ts`).
   */
  sincronizar(): Promise<void> {
    this.#pedida = true;
    this.#corrida ??= this.#correr();
    return this.#corrida;
  }

  /**
   * Sends one record at once, even while it is open, and throws when it is refused. `enviar` says how, where
   * somebody has told more than the record holds. Of what has been accepted meanwhile nothing is left to do.
   */
  async enviarUm(numero: number, enviar: Enviar<T> = (itens) => this.enviarGrupo(itens)): Promise<void> {
    const turno: Turno<T> = { enviar, comAbertos: true, falhas: [], recusas: [] };
    await this.#levar([numero], turno, () => this.#enviarOsQueFaltam([numero], turno));
    for (const erro of [...turno.falhas, ...turno.recusas]) throw erro;
  }

  /** With `parado`, nobody sends it before people have said so. */
  protected async adicionar(criar: (numero: number) => T, parado = false): Promise<T> {
    const item = await this.#guardados.adicionar(criar, this.primeiroNumero, parado);
    this.#publicar('adicionados', [item]);
    if (!parado) this.pendencias.emitir();
    return item;
  }

  /** Changes a record as it is now. Gives nothing when it has left. */
  protected async alterar(numero: number, mudar: (atual: T) => T): Promise<T | undefined> {
    const novo = await this.#guardados.trocar(numero, ({ item, nota }) => ({
      item: mudar(item),
      nota: nota.copyWith({ parado: false, mudou: nota.mudou || nota.enviados.length > 0 }),
    }));
    if (!novo) return undefined;
    this.#publicar('alterados', [novo.item]);
    this.pendencias.emitir();
    return novo.item;
  }

  async #correr(): Promise<void> {
    let falhas: readonly unknown[] = [];
    while (this.#pedida) {
      this.#pedida = false;
      falhas = await this.#enviarTudo().catch((erro: unknown) => [erro]);
    }
    this.#corrida = undefined;
    for (const erro of falhas) throw erro;
  }

  async #enviarTudo(): Promise<readonly unknown[]> {
    const enviar: Enviar<T> = (itens) => this.enviarGrupo(itens);
    const turno: Turno<T> = { enviar, comAbertos: false, falhas: [], recusas: [] };
    for (const nota of await this.#guardados.consultarRemovidos()) {
      await this.#levarLivres([nota.numero], turno, () => this.#desfazerRemovido(nota));
    }
    const grupos = new Map<number, number[]>();
    for (const { item, nota } of await this.#guardados.consultar()) {
      const grupo = nota.parado ? undefined : this.grupoDe(item, nota.numero);
      if (grupo !== undefined) grupos.set(grupo, [...(grupos.get(grupo) ?? []), nota.numero]);
    }
    for (const [grupo, numeros] of grupos) {
      await this.#levarLivres(numeros, turno, (livres) => this.#enviarOsQueFaltam(livres, turno, grupo));
    }
    return turno.falhas;
  }

  /** One that is silent holds up no other: what becomes of it later, the next run finds out. */
  async #levarLivres(
    numeros: readonly number[],
    turno: Turno<T>,
    pedir: (livres: readonly number[]) => Promise<void>,
  ): Promise<void> {
    const livres = this.#ocupados.livres(numeros);
    if (!livres.length) return;
    const envio = this.#levar(livres, turno, () => pedir(livres));
    await comPaciencia(envio, this.paciencia);
  }

  #levar(numeros: readonly number[], { falhas }: Turno<T>, pedir: () => Promise<void>): Promise<void> {
    return this.#ocupados.levar(numeros, () => pedir().catch((erro: unknown) => void falhas.push(erro)));
  }

  async #desfazerRemovido(nota: NotaDeSaida): Promise<void> {
    const chegado = chegadoDe(nota, await this.procurar(nota.enviados));
    // What the back-end wants to keep, people find there.
    if (chegado) await this.desfazer(chegado).catch(seNaoFoiRecusado);
    await this.#guardados.esquecerRemovido(nota);
    this.entregas.emitir();
  }

  /** What has arrived without an answer is done, or needs no more than a correction. */
  async #enviarOsQueFaltam(numeros: readonly number[], turno: Turno<T>, grupo?: number): Promise<void> {
    const guardados: Guardado<T>[] = [];
    for (const numero of numeros) {
      const guardado = await this.#guardados.ler(numero);
      // Another request may have been refused since the run began.
      if (!guardado || (guardado.nota.parado && !turno.comAbertos)) continue;
      if (grupo === undefined || this.grupoDe(guardado.item, numero) === grupo) guardados.push(guardado);
      else this.#ocupados.preterir(numero);
    }
    const sinais = guardados.flatMap(({ nota }) => nota.enviados);
    const chegados = sinais.length ? await this.procurar(sinais) : new Map<string, Chegado>();
    const novos: Guardado<T>[] = [];
    for (const guardado of guardados) {
      const { enviados, mudou } = guardado.nota;
      const chegado = chegadoDe(guardado.nota, chegados);
      if (!chegado) novos.push(guardado);
      else if (!mudou) await this.#aceitar([guardado], turno);
      else {
        const enviar: Enviar<T> = (itens) => Promise.all(itens.map((item) => this.corrigir(item, chegado)));
        await this.#tentar([guardado], { ...turno, enviar }, enviados);
      }
    }
    await this.#tentar(novos, turno);
  }

  async #tentar(
    guardados: readonly Guardado<T>[],
    turno: Turno<T>,
    chegados: readonly string[] = [],
  ): Promise<void> {
    const preparados: Guardado<T>[] = [];
    for (const guardado of guardados) {
      const preparado = await this.#preparar(guardado, turno);
      if (preparado) preparados.push(preparado);
    }
    const prontos: Guardado<T>[] = [];
    for (const preparado of preparados) {
      const pronto = await this.#anotarEnvio(preparado, chegados);
      if (pronto) prontos.push(pronto);
    }
    if (!prontos.length) return;
    try {
      await turno.enviar(prontos.map(({ item }) => item));
    } catch (erro) {
      // One of them may be the reason.
      const umPorUm = prontos.length > 1 && foiRecusado(erro) && !faltaLogin(erro);
      if (!umPorUm) return this.#recusar(prontos, erro, turno);
      for (const pronto of prontos) await this.#tentar([pronto], turno);
      return;
    }
    await this.#aceitar(prontos, turno);
  }

  /** It may have waited for others: by now people may have changed it, or somebody else may be logged in. */
  async #preparar(guardado: Guardado<T>, turno: Turno<T>): Promise<Guardado<T> | undefined> {
    if (!(await this.#mudarSeIgual(guardado, (atual) => atual))) return undefined;
    try {
      const item = await this.preparar(guardado.item);
      return await this.#mudarSeIgual(guardado, ({ nota }) => ({ item, nota }));
    } catch (erro) {
      await this.#recusar([guardado], erro, turno);
      return undefined;
    }
  }

  /** On the disk before the request: after a lost answer, this is what is looked for. */
  #anotarEnvio(guardado: Guardado<T>, chegados: readonly string[]): Promise<Guardado<T> | undefined> {
    const enviados = [...new Set([...chegados, this.sinalDe(guardado.item)])];
    const mudou = chegados.length > 0;
    return this.#mudarSeIgual(guardado, ({ item, nota }) => ({
      item,
      nota: nota.copyWith({ enviados, mudou }),
    }));
  }

  async #aceitar(guardados: readonly Guardado<T>[], { comAbertos }: Turno<T>): Promise<void> {
    const aceitos: T[] = [];
    for (const guardado of guardados) {
      await this.#mudarSeIgual(guardado, (atual) => {
        const { numero } = atual.nota;
        if (!comAbertos && this.estaAberto(numero)) {
          this.#ocupados.preterir(numero);
          return atual;
        }
        aceitos.push(atual.item);
        return undefined;
      });
    }
    this.#publicar('aceitos', aceitos);
    this.entregas.emitir();
  }

  async #recusar(guardados: readonly Guardado<T>[], erro: unknown, turno: Turno<T>): Promise<void> {
    const recusados: T[] = [];
    const pelaMetade = falhouNoMeio(erro);
    for (const guardado of guardados) {
      const item = this.recusado(guardado.item, erro);
      if (!item) return void turno.falhas.push(erro);
      this.#ocupados.atender(guardado.nota.numero);
      const atual = await this.#mudarSeIgual(guardado, ({ nota }) => ({
        item,
        nota: nota.copyWith({
          // A refused record has not arrived, unless this was to correct it.
          enviados: nota.mudou || pelaMetade ? nota.enviados : [],
          parado: false,
        }),
      }));
      // Only now: an app that is killed in between must leave none that waits for people without a reason.
      if (atual && this.soPessoasResolvem(erro)) {
        await this.#mudarSeIgual(atual, ({ nota }) => ({ item, nota: nota.copyWith({ parado: true }) }));
      }
      // The same reason again is no news.
      if (atual && item !== guardado.item) recusados.push(item);
    }
    (pelaMetade ? turno.falhas : turno.recusas).push(erro);
    this.#publicar('recusados', recusados);
  }

  /** Gives the record as it is then. One that has been changed since is left alone, and sent again. */
  async #mudarSeIgual(
    { item, nota: { numero } }: Guardado<T>,
    mudar: (atual: Guardado<T>) => Guardado<T> | undefined,
  ): Promise<Guardado<T> | undefined> {
    let igual = false;
    const novo = await this.#guardados.trocar(numero, (atual) => {
      igual = atual.item === item;
      if (igual) return mudar(atual);
      this.#ocupados.preterir(numero);
      return atual;
    });
    return igual ? novo : undefined;
  }

  protected estaAberto(numero: number): boolean {
    return this.#ocupados.estaAberto(numero);
  }

  #publicar(caso: Mudanca, itens: readonly T[]): void {
    if (itens.length) this.#mudancas.emitir({ caso, itens });
  }
}

const itensDe = <T>(guardados: readonly Guardado<T>[]): readonly T[] => guardados.map(({ item }) => item);

const chegadoDe = <C>({ enviados }: NotaDeSaida, chegados: ReadonlyMap<string, C>): C | undefined =>
  enviados.map((sinal) => chegados.get(sinal)).find(Boolean);

const faltaLogin = (erro: unknown): boolean => statusDaFalha(erro) === 401;

function seNaoFoiRecusado(erro: unknown): void {
  if (faltaLogin(erro) || !foiRecusado(erro)) throw erro;
}
