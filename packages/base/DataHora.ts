import type { Comparavel } from './igualdade';

const SEGUNDO = 1000;
const MINUTO = 60 * SEGUNDO;
const HORA = 60 * MINUTO;
const DIA = 24 * HORA;

const ISO =
  /^([+-]?\d{4,6})-?(\d\d)-?(\d\d)(?:[ T](\d\d)(?::?(\d\d)(?::?(\d\d)(?:[.,](\d+))?)?)?( ?[zZ]| ?[+-]\d\d(?::?\d\d)?)?)?$/;

/** `Date.UTC`, which takes the years 0 to 99 for those of the 20th century. */
function emUtc(
  ano: number,
  mes: number,
  ...resto: readonly [dia: number, hora: number, minuto: number, segundo: number]
) {
  const relogio = Date.UTC(ano, mes - 1, ...resto);
  return ano >= 0 && ano < 100 ? new Date(relogio).setUTCFullYear(ano) : relogio;
}

const doisDigitos = (numero: number): string => String(numero).padStart(2, '0');

interface Intervalo {
  readonly dias?: number;
  readonly horas?: number;
  readonly minutos?: number;
  readonly segundos?: number;
}

/**
 * A date and time as the wall clock shows it. Trips and expenses have no time zone: 5 March stays
 * 5 March wherever the phone is. Only a text that names its zone becomes a UTC time.
 */
export class DataHora implements Comparavel {
  /**
   * The wall clock's milliseconds, counted as if the clock stood in UTC. Back-ends may write smaller parts, which the
   * store doesn't keep: with them, a date wouldn't equal itself after a restart.
   */
  readonly relogio: number;

  private constructor(
    relogio: number,
    readonly utc: boolean,
  ) {
    this.relogio = Math.floor(relogio);
  }

  /** Month and day count from 1. */
  static de(ano: number, mes = 1, dia = 1, hora = 0, minuto = 0, segundo = 0, ms = 0): DataHora {
    return new DataHora(emUtc(ano, mes, dia, hora, minuto, segundo) + ms, false);
  }

  static agora(): DataHora {
    return DataHora.deInstante(Date.now());
  }

  /** From milliseconds since 1970 UTC: the local wall clock at that moment, or the UTC time. */
  static deInstante(instante: number, utc = false): DataHora {
    if (utc) return new DataHora(instante, true);
    const local = new Date(instante);
    return new DataHora(instante - local.getTimezoneOffset() * MINUTO, false);
  }

  /** Reads ISO 8601: a date, or a date and time with an optional fraction and zone. None when it is neither. */
  static ler(texto: string): DataHora | undefined {
    const partes = ISO.exec(texto);
    if (!partes) return undefined;
    const [, ano, mes, dia, hora = 0, minuto = 0, segundo = 0, fracao = '', zona] = partes;
    const relogio =
      emUtc(Number(ano), Number(mes), Number(dia), Number(hora), Number(minuto), Number(segundo)) +
      Number(fracao.slice(0, 3).padEnd(3, '0'));
    return zona ? new DataHora(relogio - deslocamento(zona.trim()), true) : new DataHora(relogio, false);
  }

  /** Milliseconds since 1970 UTC; a wall-clock time is taken as the device's own. */
  get instante(): number {
    if (this.utc) return this.relogio;
    const { data } = this;
    const ano = data.getUTCFullYear();
    const mes = data.getUTCMonth();
    const dia = data.getUTCDate();
    const local = new Date(ano, mes, dia, data.getUTCHours(), data.getUTCMinutes(), data.getUTCSeconds());
    if (ano >= 0 && ano < 100) local.setFullYear(ano);
    return local.getTime() + data.getUTCMilliseconds();
  }

  get ano(): number {
    return this.data.getUTCFullYear();
  }
  get mes(): number {
    return this.data.getUTCMonth() + 1;
  }
  get dia(): number {
    return this.data.getUTCDate();
  }
  /** 0 is Sunday. */
  get diaDaSemana(): number {
    return this.data.getUTCDay();
  }
  get hora(): number {
    return this.data.getUTCHours();
  }
  get minuto(): number {
    return this.data.getUTCMinutes();
  }
  get segundo(): number {
    return this.data.getUTCSeconds();
  }
  get inicioDoDia(): DataHora {
    return new DataHora(Math.floor(this.relogio / DIA) * DIA, this.utc);
  }
  /** The same moment on the device's own clock. */
  get local(): DataHora {
    return this.utc ? DataHora.deInstante(this.relogio) : this;
  }

  /** So much later on the wall clock; earlier with negative numbers. */
  mais({ dias = 0, horas = 0, minutos = 0, segundos = 0 }: Intervalo): DataHora {
    const passo = dias * DIA + horas * HORA + minutos * MINUTO + segundos * SEGUNDO;
    return new DataHora(this.relogio + passo, this.utc);
  }

  mesmoDia(outra: DataHora): boolean {
    return this.inicioDoDia.relogio === outra.inicioDoDia.relogio;
  }

  /** Below 0 when this comes first; fits `sort`. */
  comparar(outra: DataHora): number {
    return this.utc === outra.utc ? this.relogio - outra.relogio : this.instante - outra.instante;
  }

  igualA(outro: unknown): boolean {
    return outro instanceof DataHora && outro.relogio === this.relogio && outro.utc === this.utc;
  }

  /** "2024-05-31T13:45:00.000", with a "Z" only for a UTC time. */
  toJSON(): string {
    const { ano, mes, dia, hora, minuto, segundo } = this;
    const anoComSinal = ano < 0 ? `-${String(-ano).padStart(4, '0')}` : String(ano).padStart(4, '0');
    const fracao = String(this.data.getUTCMilliseconds()).padStart(3, '0');
    return (
      `${anoComSinal}-${doisDigitos(mes)}-${doisDigitos(dia)}` +
      `T${doisDigitos(hora)}:${doisDigitos(minuto)}:${doisDigitos(segundo)}.${fracao}${this.utc ? 'Z' : ''}`
    );
  }

  toString(): string {
    return this.toJSON();
  }

  textoParaLog(): string {
    return this.toJSON();
  }

  private get data(): Date {
    return new Date(this.relogio);
  }
}

/** The milliseconds that a zone such as "-03:00" lies ahead of UTC. */
function deslocamento(zona: string): number {
  if (zona === 'Z' || zona === 'z') return 0;
  const sentido = zona.startsWith('-') ? -1 : 1;
  const horas = Number(zona.slice(1, 3));
  const minutos = Number(zona.slice(3).replace(':', '') || 0);
  return sentido * (horas * HORA + minutos * MINUTO);
}
