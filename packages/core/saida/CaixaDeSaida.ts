import { comPaciencia } from '#/base/comPrazo';
import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { falhouNoMeio, foiRecusado, podeEstarEmCurso, RecusaException, statusDaFalha } from '#/base/falhas';
import { conferirAntes } from '#/core/http/decidirSobre';
import { SILENCIO } from '#/core/http/silencio';
import type { LocalStore } from '#/core/store/LocalStore';
import type { NotaDeSaida } from '#/models/app';
import { type CadernoDeSaida, rescaldoDe, sortearNumero } from './CadernoDeSaida';
import { type Guardado, Guardados } from './Guardados';
import { Ocupados } from './Ocupados';

type Mudanca = 'adicionados' | 'alterados' | 'recusados' | 'aceitos' | 'removidos';

/** People changed the record too late: what has arrived can't be changed any more. */
export class MudancaTardiaException extends RecusaException {
  override name = 'MudancaTardiaException';
}

type Enviar<T> = (itens: readonly T[]) => Promise<unknown>;

/** The settings and the results of a run, or of sending a single record. */
interface Turno<T> {
  readonly enviar: Enviar<T>;
  /** Whether to send records that are open on a screen. Only that screen does so. */
  readonly comAbertos: boolean;
  readonly falhas: unknown[];
  readonly recusas: unknown[];
}

/**
 * An outbox: keeps what people have captured until the back-end has accepted it. `docs/outbox.md` has the rules.
 *
 * The repository of a feature extends it, and says how its records are sent; `DespesaOfflineRepository` is an example.
 * `Chegado` is the type of what the records become at the back-end.
 */
export abstract class CaixaDeSaida<T extends object, Chegado extends object = object> {
  readonly #mudancas = new Emissor<{ readonly caso: Mudanca; readonly itens: readonly T[] }>();
  /** Emits when there is something to send. */
  readonly pendencias = new Emissor();
  /** Emits when something was created or deleted at the back-end. */
  readonly entregas = new Emissor();
  readonly #ocupados = new Ocupados(() => {
    if (this.#corrida) this.#pedida = true;
    else this.pendencias.emitir();
  });
  #corrida: Promise<void> | undefined;
  #pedida = false;
  readonly #guardados: Guardados<T>;
  /**
   * The first number of this box. It is 0 only if people read the numbers; then the signal must identify
   * records by something else.
   */
  protected readonly primeiroNumero = sortearNumero();
  /** Milliseconds that a run waits for one group before it goes on with the next. */
  protected readonly paciencia: number | undefined;

  constructor(store: LocalStore<T, number>, caderno: CadernoDeSaida) {
    this.#guardados = new Guardados(store, caderno, (item) => this.sinalDe(item, true));
  }

  /**
   * The signal of a record: a text that only fits this record, made of what the back-end sends back of it. It is
   * stored before sending, to find the record later. `antigo` means that an earlier version of the app has left the
   * record; it may have been sent.
   */
  protected abstract sinalDe(item: T, antigo?: boolean): string;

  /** Whether something at the back-end is the record with this signal, even if somebody has changed it there. */
  protected abstract corresponde(sinal: string, chegado: Chegado): boolean;

  /** Finds the records with these signals at the back-end. Gives those that are there, by their signals. */
  protected abstract procurar(sinais: readonly string[]): Promise<ReadonlyMap<string, Chegado>>;

  /** Sends a group of records. The back-end must accept all of them or none. */
  protected abstract enviarGrupo(itens: readonly T[]): Promise<unknown>;

  /**
   * The record with the reason why the back-end has refused it or has failed. Nothing if only the request has failed,
   * such as without a connection.
   */
  protected abstract recusado(item: T, erro: unknown): T | undefined;

  /** The record without that reason, once people want it to be sent again. By default, the old one stays. */
  protected semMotivo(item: T): T {
    return item;
  }

  /**
   * The group of a record. The records of a group are sent in one request. By default each record has a group of its
   * own. Without a group, a record isn't sent. A group that fails doesn't stop the others.
   */
  protected grupoDe(_item: T, numero: number): number | undefined {
    return numero;
  }

  /**
   * Whether the back-end would refuse the same record again and again. Then it isn't sent
   * before people have changed it.
   */
  protected soPessoasResolvem(_erro: unknown): boolean {
    return false;
  }

  /**
   * Does what is needed before a record can be sent, such as uploading its picture. Gives the record to store. A
   * refusal here counts as a refusal of the record.
   */
  protected async preparar(item: T): Promise<T> {
    return item;
  }

  /**
   * Sends a change that was made after the record had arrived. `enviados` are the signals of all versions that may be
   * there. By default, such changes are dropped.
   */
  protected async corrigir(_item: T, _chegado: Chegado, _enviados: readonly string[]): Promise<unknown> {
    return undefined;
  }

  /** Whether people may still change or delete what has arrived. By default, they may. */
  protected aindaMuda(_chegado: Chegado): boolean {
    return true;
  }

  /**
   * Tells people that what has arrived stays as it is, although they have changed or deleted it here since. `recusa` says
   * why, if the back-end has refused the change.
   */
  protected avisarQueFica(_chegado: Chegado, _removido: boolean, _recusa?: unknown): void {}

  /** Deletes a record at the back-end that had arrived before people deleted it here. By default, it stays there. */
  protected async desfazer(_chegado: Chegado): Promise<void> {}

  /**
   * Calls the listener after changes of this kind, once they are on the disk, until the returned function is called.
   */
  quando(mudanca: Mudanca, ouvinte: (itens: readonly T[]) => void): () => void {
    return this.#mudancas.ouvir(({ caso, itens }) => {
      if (caso === mudanca) ouvinte(itens);
    });
  }

  /** The unsent records of the logged-in user. */
  async consultar(): Promise<readonly T[]> {
    return (await this.#guardados.consultar()).map(({ item }) => item);
  }

  /**
   * Deletes a record on the device, and at the back-end if it may have arrived there. Gives false
   * if it isn't here any more.
   */
  async remover(numero: number): Promise<boolean> {
    const removidos: Guardado<T>[] = [];
    await this.#guardados.trocar(numero, (atual) => {
      removidos.push(atual);
      return atual.nota.enviados.length ? { nota: atual.nota.copyWith({ removido: true }) } : undefined;
    });
    this.publicar('removidos', itensDe(removidos));
    if (removidos.some(({ nota }) => nota.enviados.length)) this.pendencias.emitir();
    return removidos.length > 0;
  }

  /**
   * Call this before people change or delete something at the back-end, and before it is fetched for that. If it is the
   * same as a record here, the record has arrived, and isn't sent again. What people have changed here since goes first:
   * if it can’t be sent, this fails; if it is refused, people hear why.
   */
  async reconhecer(chegado: Chegado): Promise<void> {
    for (const { nota } of await this.#guardados.consultar()) {
      if (!nota.mudou || !this.ehDe(nota, chegado)) continue;
      let mudouDeNovo = false;
      const parar = this.quando('alterados', () => {
        mudouDeNovo = true;
      });
      const recusa = await conferirAntes(() => this.enviarUm(nota.numero))
        .catch(seNaoFoiRecusado)
        .finally(parar);
      if (mudouDeNovo) return this.reconhecer(chegado);
      if (recusa && !(recusa instanceof MudancaTardiaException)) this.avisarQueFica(chegado, false, recusa);
    }
    await this.esquecer(chegado);
  }

  private ehDe({ enviados }: NotaDeSaida, chegado: Chegado): boolean {
    return enviados.some((sinal) => this.corresponde(sinal, chegado));
  }

  /** Deletes the record here that is the same as this at the back-end. */
  private async esquecer(chegado: Chegado): Promise<void> {
    for (const { nota } of await this.#guardados.consultar()) {
      if (!this.ehDe(nota, chegado)) continue;
      const reconhecidos: T[] = [];
      await this.#guardados.trocar(nota.numero, ({ item }) => void reconhecidos.push(item));
      this.publicar('removidos', reconhecidos);
    }
  }

  /** Lets the next run send a record that was waiting for people. The reason no longer holds then. */
  async tentarDeNovo(numero: number): Promise<void> {
    const retomados: T[] = [];
    await this.#guardados.trocar(numero, (atual) => {
      if (!atual.nota.parado) return atual;
      const item = this.semMotivo(atual.item);
      retomados.push(item);
      return { item, nota: atual.nota.copyWith({ parado: false }) };
    });
    this.publicar('alterados', retomados);
  }

  /**
   * Keeps others from sending a record while it is open on a screen, until the returned function is called. To hold a
   * record from its beginning, call this within the function that `adicionar` gets.
   */
  segurar(numero: number): () => void {
    return this.#ocupados.segurar(numero);
  }

  /**
   * Sends all unsent records. Calls during a run share it, and let it look once more for new records. Refused records
   * stay, with the reason. Other failures are thrown after all groups were tried. `Carteiro.ts` calls this.
   */
  sincronizar(): Promise<void> {
    this.#pedida = true;
    this.#corrida ??= this.correr();
    return this.#corrida;
  }

  /**
   * Sends one record at once, even if it is open. Throws if it is refused. `enviar` replaces the usual request, for
   * data that the record doesn't contain; it isn't called if the record turns out to have arrived. If the back-end may
   * still be working on an earlier request, this waits for its end.
   */
  async enviarUm(numero: number, enviar: Enviar<T> = (itens) => this.enviarGrupo(itens)): Promise<void> {
    const turno: Turno<T> = { enviar, comAbertos: true, falhas: [], recusas: [] };
    await this.levar([numero], turno, () => this.enviarOsQueFaltam([numero], turno));
    for (const erro of [...turno.falhas, ...turno.recusas]) throw erro;
  }

  /** Stores a new record. With `parado`, it isn't sent before people have changed it or asked for it. */
  protected async adicionar(criar: (numero: number) => T, parado = false): Promise<T> {
    const item = await this.#guardados.adicionar(criar, this.primeiroNumero, parado);
    this.publicar('adicionados', [item]);
    if (__DEV__ && !this.pendencias.temOuvintes) {
      // biome-ignore lint/suspicious/noConsole: only developers can help, and this is where they look.
      console.error(`Ninguém envia o que ${this.constructor.name} guarda. Falta em features/capturas.ts?`);
    }
    if (!parado) this.pendencias.emitir();
    return item;
  }

  /** Changes the stored record. Gives nothing if it isn't here any more. */
  protected async alterar(numero: number, mudar: (atual: T) => T): Promise<T | undefined> {
    const novo = await this.#guardados.trocar(numero, ({ item, nota }) => ({
      item: mudar(item),
      nota: nota.copyWith({ parado: false, mudou: nota.mudou || nota.enviados.length > 0 }),
    }));
    if (!novo) return undefined;
    this.publicar('alterados', [novo.item]);
    this.pendencias.emitir();
    return novo.item;
  }

  private async correr(): Promise<void> {
    let falhas: readonly unknown[] = [];
    while (this.#pedida) {
      this.#pedida = false;
      falhas = await this.enviarTudo().catch((erro: unknown) => [erro]);
    }
    this.#corrida = undefined;
    for (const erro of falhas) throw erro;
  }

  private async enviarTudo(): Promise<readonly unknown[]> {
    const enviar: Enviar<T> = (itens) => this.enviarGrupo(itens);
    const turno: Turno<T> = { enviar, comAbertos: false, falhas: [], recusas: [] };
    for (const nota of await this.#guardados.consultarRemovidos()) {
      await this.levarLivres([nota.numero], turno, () => this.desfazerRemovido(nota));
    }
    const grupos = new Map<number, number[]>();
    for (const { item, nota } of await this.#guardados.consultar()) {
      const grupo = nota.parado ? undefined : this.grupoDe(item, nota.numero);
      if (grupo !== undefined) grupos.set(grupo, [...(grupos.get(grupo) ?? []), nota.numero]);
    }
    for (const [grupo, numeros] of grupos) {
      await this.levarLivres(numeros, turno, (livres) => this.enviarOsQueFaltam(livres, turno, grupo));
    }
    return turno.falhas;
  }

  /**
   * Sends those records that nobody is busy with. If there is no answer for some time, the run goes on, and the next
   * run finds out what became of them.
   */
  private async levarLivres(
    numeros: readonly number[],
    turno: Turno<T>,
    pedir: (livres: readonly number[]) => Promise<void>,
  ): Promise<void> {
    const livres = this.#ocupados.livres(numeros);
    if (!livres.length) return;
    const envio = this.levar(livres, turno, () => pedir(livres));
    await comPaciencia(envio, this.paciencia);
  }

  private levar(numeros: readonly number[], { falhas }: Turno<T>, pedir: () => Promise<void>): Promise<void> {
    return this.#ocupados.levar(numeros, () => pedir().catch((erro: unknown) => void falhas.push(erro)));
  }

  private async desfazerRemovido(nota: NotaDeSaida): Promise<void> {
    const inicio = DataHora.agora();
    const chegado = chegadoDe(nota, await this.procurar(nota.enviados));
    if (!chegado && rescaldoDe(nota, inicio) > 0) return;
    const tarde = chegado && !this.aindaMuda(chegado);
    // If the back-end refuses to delete it, people find it there.
    if (chegado && !tarde) await this.desfazer(chegado).catch(seNaoFoiRecusado);
    await this.#guardados.esquecerRemovido(nota);
    this.entregas.emitir();
    if (tarde) this.avisarQueFica(chegado, true);
  }

  /** Sends records that may have been sent before. Those that have arrived are done, or only need a correction. */
  private async enviarOsQueFaltam(
    numeros: readonly number[],
    turno: Turno<T>,
    grupo?: number,
  ): Promise<void> {
    const guardados: Guardado<T>[] = [];
    for (const numero of numeros) {
      const guardado = await this.#guardados.ler(numero);
      // The record may have been refused since the run began. Then it waits for people.
      if (!guardado || (guardado.nota.parado && !turno.comAbertos)) continue;
      if (grupo === undefined || this.grupoDe(guardado.item, numero) === grupo) guardados.push(guardado);
      else this.#ocupados.preterir(numero);
    }
    const inicio = DataHora.agora();
    const sinais = guardados.flatMap(({ nota }) => nota.enviados);
    const chegados = sinais.length ? await this.procurar(sinais) : new Map<string, Chegado>();
    const novos: Guardado<T>[] = [];
    for (const guardado of guardados) {
      const { enviados, mudou } = guardado.nota;
      const chegado = chegadoDe(guardado.nota, chegados);
      const rescaldo = chegado ? 0 : rescaldoDe(guardado.nota, inicio);
      if (rescaldo > 0 && turno.comAbertos) {
        // People wait: look again soon.
        await new Promise((passou) => setTimeout(passou, Math.min(rescaldo, 3 * SILENCIO.repeticao)));
        return this.enviarOsQueFaltam(numeros, turno, grupo);
      }
      // The postman has another run look again.
      if (rescaldo > 0) continue;
      if (!chegado) novos.push(guardado);
      else if (!mudou) await this.aceitar([guardado], turno);
      else if (!this.aindaMuda(chegado)) await this.desistir(chegado, turno);
      else {
        const enviar: Enviar<T> = (itens) =>
          Promise.all(itens.map((item) => this.corrigir(item, chegado, enviados)));
        await this.tentar([guardado], { ...turno, enviar }, enviados);
      }
    }
    await this.tentar(novos, turno);
  }

  /** Gives up a change that came too late. Who has called `enviarUm` may not wait any more, so people are told anyway. */
  private async desistir(chegado: Chegado, { recusas }: Turno<T>): Promise<void> {
    await this.esquecer(chegado);
    this.entregas.emitir();
    recusas.push(new MudancaTardiaException());
    this.avisarQueFica(chegado, false);
  }

  private async tentar(
    guardados: readonly Guardado<T>[],
    turno: Turno<T>,
    chegados: readonly string[] = [],
  ): Promise<void> {
    const preparados: Guardado<T>[] = [];
    for (const guardado of guardados) {
      const preparado = await this.prepararGuardado(guardado, turno);
      if (preparado) preparados.push(preparado);
    }
    const prontos: Guardado<T>[] = [];
    for (const preparado of preparados) {
      const pronto = await this.anotarEnvio(preparado, chegados);
      if (pronto) prontos.push(pronto);
    }
    if (!prontos.length) return;
    try {
      await turno.enviar(prontos.map(({ item }) => item));
    } catch (erro) {
      await this.anotarFalha(prontos, podeEstarEmCurso(erro));
      // One of the records may be the reason, so send them one by one, unless the app knows that it is their group.
      const semMotivo = foiRecusado(erro) && !(erro instanceof RecusaException);
      const umPorUm = prontos.length > 1 && semMotivo && !faltaLogin(erro);
      if (!umPorUm) return this.recusar(prontos, erro, turno);
      for (const pronto of prontos) await this.tentar([pronto], turno);
      return;
    }
    await this.aceitar(prontos, turno);
  }

  /**
   * Prepares a record. It may have waited for others, so check first whether it has changed or
   * another user is logged in.
   */
  private async prepararGuardado(guardado: Guardado<T>, turno: Turno<T>): Promise<Guardado<T> | undefined> {
    if (!(await this.mudarSeIgual(guardado, (atual) => atual))) return undefined;
    try {
      const item = await this.preparar(guardado.item);
      return await this.mudarSeIgual(guardado, ({ nota }) => ({ item, nota }));
    } catch (erro) {
      await this.recusar([guardado], erro, turno);
      return undefined;
    }
  }

  /** Stores the signal before the request. If the answer gets lost, the record is looked for by it. */
  private anotarEnvio(guardado: Guardado<T>, chegados: readonly string[]): Promise<Guardado<T> | undefined> {
    const enviados = [...new Set([...chegados, this.sinalDe(guardado.item)])];
    const mudou = chegados.length > 0;
    return this.mudarSeIgual(guardado, ({ item, nota }) => ({
      item,
      nota: nota.copyWith({ enviados, mudou, semRespostaDesde: DataHora.agora() }),
    }));
  }

  private async anotarFalha(guardados: readonly Guardado<T>[], semResposta: boolean): Promise<void> {
    const semRespostaDesde = semResposta ? DataHora.agora() : undefined;
    for (const { nota } of guardados) {
      await this.#guardados.trocar(nota.numero, (atual) => ({
        ...atual,
        nota: atual.nota.copyWith({ semRespostaDesde }),
      }));
    }
  }

  private async aceitar(guardados: readonly Guardado<T>[], { comAbertos }: Turno<T>): Promise<void> {
    const aceitos: T[] = [];
    for (const guardado of guardados) {
      await this.mudarSeIgual(guardado, (atual) => {
        const { numero } = atual.nota;
        if (!comAbertos && this.estaAberto(numero)) {
          this.#ocupados.preterir(numero);
          return atual;
        }
        aceitos.push(atual.item);
        return undefined;
      });
    }
    this.publicar('aceitos', aceitos);
    this.entregas.emitir();
  }

  private async recusar(guardados: readonly Guardado<T>[], erro: unknown, turno: Turno<T>): Promise<void> {
    const recusados: T[] = [];
    const pelaMetade = falhouNoMeio(erro);
    for (const guardado of guardados) {
      const item = this.recusado(guardado.item, erro);
      if (!item) return void turno.falhas.push(erro);
      this.#ocupados.atender(guardado.nota.numero);
      const atual = await this.mudarSeIgual(guardado, ({ nota }) => ({
        item,
        nota: nota.copyWith({
          // A refused record hasn't arrived, unless this request was a correction.
          enviados: nota.mudou || pelaMetade ? nota.enviados : [],
          parado: false,
        }),
      }));
      // This must be a second step: if the app is killed in between, no record may wait for people without a reason.
      if (atual && this.soPessoasResolvem(erro)) {
        await this.mudarSeIgual(atual, ({ nota }) => ({ item, nota: nota.copyWith({ parado: true }) }));
      }
      // Only tell the listeners if the reason is a new one.
      if (atual && item !== guardado.item) recusados.push(item);
    }
    (pelaMetade ? turno.falhas : turno.recusas).push(erro);
    this.publicar('recusados', recusados);
  }

  /**
   * Changes a stored record if it is still the same, and gives the result. If people have changed it meanwhile, it
   * stays, and is sent again.
   */
  private async mudarSeIgual(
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

  private publicar(caso: Mudanca, itens: readonly T[]): void {
    if (itens.length) this.#mudancas.emitir({ caso, itens });
  }
}

const itensDe = <T>(guardados: readonly Guardado<T>[]): readonly T[] => guardados.map(({ item }) => item);

const chegadoDe = <C>({ enviados }: NotaDeSaida, chegados: ReadonlyMap<string, C>): C | undefined =>
  enviados.map((sinal) => chegados.get(sinal)).find(Boolean);

const faltaLogin = (erro: unknown): boolean => statusDaFalha(erro) === 401;

/** Gives a refusal, and throws everything else. */
function seNaoFoiRecusado(erro: unknown): unknown {
  if (faltaLogin(erro) || !foiRecusado(erro)) throw erro;
  return erro;
}
