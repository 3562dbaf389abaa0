import { depoisDaLetra } from '#/base/depoisDaLetra';
import { Emissor } from '#/base/Emissor';
import { iguais } from '#/base/igualdade';
import type { ComTextoParaLog } from '#/base/textoParaLog';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';

/** The kind of text in a field: it chooses the phone's keyboard, and what the system offers to fill in. */
export type TipoDeTexto =
  | 'texto'
  | 'paragrafo'
  | 'nome'
  | 'email'
  | 'numero'
  | 'decimal'
  | 'telefone'
  | 'usuario'
  | 'senhaAtual'
  | 'novaSenha';

/** One line of a form's table. */
export interface Campo<V, N extends keyof V> {
  readonly rotulo: ChaveDeTraducao;
  /** What the value is a part of, for screen readers, if another field has the same label. */
  readonly parteDe?: ChaveDeTraducao;
  /** Marks it on the screen, in forms that can be saved without most of their fields. */
  readonly obrigatorio?: true;
  readonly tipo?: TipoDeTexto;
  /** Keeps a chosen value in drafts, as typed texts are: a date, a picture, or what JSON has. */
  readonly noRascunho?: true;
  /** Formats the text as people type: for amounts, dates and documents. */
  readonly mascara?: (anterior: string, novo: string) => string;
  /** Takes a text apart that holds the values of other fields, too, such as a whole phone number. */
  readonly repartir?: (texto: string) => Partial<V> | undefined;
  /** Gives the message if the value is wrong; "{0}" in it becomes the label. May look at the other values. */
  readonly regra?: (valor: V[N], valores: V) => ChaveDeTraducao | undefined;
}
export type Campos<V> = { readonly [N in keyof V]: Campo<V, N> };

interface Focavel {
  focus(): void;
  /** True for fields that aren't typed into: the keyboard's "next" skips them. */
  readonly semTexto?: boolean;
}

/**
 * What people fill in: its values, what is wrong with them, and what they changed. It belongs to a bloc, so it
 * outlives the screen; each field on the screen follows only its own value. All follows from a table:
 *
 *   new Formulario<Contato>({ nome: { rotulo: 'nome', regra: preenchido }, cargo: { rotulo: 'cargo' } }, contato);
 *
 * Where the names are those of a record, that record's own table says how they travel: save
 * `contato.copyWith(formulario.mudancas)`.
 */
export class Formulario<V extends object> implements ComTextoParaLog {
  readonly #nomes: readonly (keyof V)[];
  #originais: V;
  #valores: V;
  readonly #digitados = new Set<keyof V>();
  /** The messages under the fields. */
  readonly #falhas = new Map<keyof V, ChaveDeTraducao>();
  /** Fields whose message comes from `recusar`: no rule takes it away. */
  readonly #recusados = new Set<keyof V>();
  readonly #naTela = new Map<keyof V, Focavel>();
  /** The field to focus as soon as it is on the screen: it may have to be drawn first. */
  #procurado: keyof V | undefined;
  readonly #mudancas = new Emissor<V, V>();

  constructor(
    readonly campos: Campos<V>,
    originais: V,
  ) {
    this.#nomes = Object.keys(campos) as (keyof V)[];
    this.#originais = originais;
    this.#valores = this.soCampos(originais);
  }

  get valores(): V {
    return this.#valores;
  }

  /** What the values were before people changed them. */
  get originais(): V {
    return this.#originais;
  }

  /** The message under a field. There is none before people have typed there and left, or tried to send. */
  falha(nome: keyof V): ChaveDeTraducao | undefined {
    return this.#falhas.get(nome);
  }

  /** The changed values only. An empty text equals none. */
  get mudancas(): Partial<V> {
    const mudados = this.#nomes.filter((nome) => this.campoMudou(nome));
    return Object.fromEntries(mudados.map((nome) => [nome, this.#valores[nome]])) as Partial<V>;
  }

  /** The values that were typed or chosen, also if they are the original ones. */
  get digitados(): Partial<V> {
    return Object.fromEntries([...this.#digitados].map((nome) => [nome, this.#valores[nome]])) as Partial<V>;
  }

  /** Whether people changed anything. */
  get mudou(): boolean {
    return this.#nomes.some((nome) => this.campoMudou(nome));
  }

  /** Tells every change of values and messages, until the returned function is called. */
  readonly ouvir = this.#mudancas.ouvir;

  /** The same, but only once the typed letter is on the screen: for what is drawn. */
  readonly ouvirNaTela = (desenhar: () => void): (() => void) => this.ouvir(depoisDaLetra(desenhar));

  alterar<N extends keyof V>(nome: N, valor: V[N]): void {
    this.#digitados.add(nome);
    if (iguais(valor, this.#valores[nome])) return;
    const anteriores = this.#valores;
    this.#valores = { ...anteriores, [nome]: valor };
    this.#recusados.delete(nome);
    // A message goes as soon as the value is corrected; a new one waits until people leave the field.
    this.avaliar([...this.#falhas.keys()]);
    this.avisar(anteriores);
  }

  /** To be called when people leave a field. */
  deixar(): void {
    this.avaliar([...this.#digitados]);
    this.avisar();
  }

  /** Whether these fields, or all, may be sent. Shows all messages, and focuses the first wrong field. */
  conferir(...nomes: readonly (keyof V)[]): boolean {
    const conferidos = this.#nomes.filter((nome) => nomes.length === 0 || nomes.includes(nome));
    for (const nome of conferidos) this.#recusados.delete(nome);
    this.avaliar(conferidos);
    this.avisar();
    const errado = conferidos.find((nome) => this.#falhas.has(nome));
    this.#procurado = errado;
    this.levar();
    return errado === undefined;
  }

  /** Shows why the back-end refused a value, until people change it or send again. */
  recusar(nome: keyof V, falha: ChaveDeTraducao): void {
    this.#recusados.add(nome);
    this.#falhas.set(nome, falha);
    this.avisar();
  }

  /** Sets newer original values, after saving or loading. What people have changed stays. */
  atualizar(originais: V): void {
    const { mudancas, valores } = this;
    this.#originais = originais;
    this.#valores = { ...this.soCampos(originais), ...mudancas };
    this.avaliar([...this.#falhas.keys()]);
    this.avisar(valores);
  }

  /**
   * To be called once the values are saved, or these: they are the original ones from then on. What people have typed
   * since stays.
   */
  guardado(salvos: Partial<V> = this.#valores): void {
    this.#originais = { ...this.#originais, ...salvos };
    this.avisar();
  }

  /** Starts again from the original values, or from these. What people typed is lost. */
  recomecar(originais: V = this.#originais): void {
    const anteriores = this.#valores;
    this.#originais = originais;
    this.#valores = this.soCampos(originais);
    this.#digitados.clear();
    this.#recusados.clear();
    this.#falhas.clear();
    this.avisar(anteriores);
  }

  /** For the field's `ref`: remembers the component, to focus it. */
  ligar(nome: keyof V, campo: Focavel | null): void {
    if (campo) this.#naTela.set(nome, campo);
    else this.#naTela.delete(nome);
    this.levar();
  }

  /** Focuses the next field on the screen. */
  avancar(de: keyof V): void {
    const seguintes = this.#nomes.slice(this.#nomes.indexOf(de) + 1);
    const seguinte = seguintes
      .map((nome) => this.#naTela.get(nome))
      .find((campo) => campo && !campo.semTexto);
    seguinte?.focus();
  }

  /** Only the names of fields: reports never tell what people wrote. */
  textoParaLog(): string {
    const nomes = (quais: readonly (keyof V)[]) => quais.join(', ') || 'nada';
    return `Formulario(mudou: ${nomes(Object.keys(this.mudancas) as (keyof V)[])}; errado: ${nomes([...this.#falhas.keys()])})`;
  }

  private levar(): void {
    const campo = this.#procurado !== undefined && this.#naTela.get(this.#procurado);
    if (!campo) return;
    this.#procurado = undefined;
    campo.focus();
  }

  private soCampos(valores: V): V {
    return Object.fromEntries(this.#nomes.map((nome) => [nome, valores[nome]])) as V;
  }

  private campoMudou(nome: keyof V): boolean {
    const [antes, agora] = [this.#originais[nome], this.#valores[nome]];
    return !iguais(antes, agora) && !(estaVazio(antes) && estaVazio(agora));
  }

  private avaliar(nomes: readonly (keyof V)[]): void {
    for (const nome of nomes) {
      if (this.#recusados.has(nome)) continue;
      const falha = this.campos[nome].regra?.(this.#valores[nome], this.#valores);
      if (falha) this.#falhas.set(nome, falha);
      else this.#falhas.delete(nome);
    }
  }

  private avisar(anteriores = this.#valores): void {
    this.#mudancas.emitir(this.#valores, anteriores);
  }
}

const estaVazio = (valor: unknown): boolean => valor === undefined || valor === '';

/** The rule for fields that must not be empty. */
export const preenchido = (valor: unknown): ChaveDeTraducao | undefined =>
  estaVazio(typeof valor === 'string' ? valor.trim() : valor) ? 'campo_nao_informado' : undefined;
