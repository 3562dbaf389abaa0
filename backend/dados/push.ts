import { randomUUID } from 'node:crypto';

export interface MensagemDePush {
  readonly messageId?: string;
  readonly data: Readonly<Record<string, string>>;
}

type Ouvinte = (mensagem: MensagemDePush) => void;

/** Replaces the phones' push service. Messages to a device that isn't listening are kept until it does. */
class ServicoDePush {
  readonly #donos = new Map<string, number>();
  readonly #ouvintes = new Map<string, Set<Ouvinte>>();
  readonly #guardadas = new Map<string, MensagemDePush[]>();

  /** Registers a device. It belongs to the person who has logged in last. */
  registrar(token: string, idUsuario: number): void {
    this.#donos.set(token, idUsuario);
  }

  enviar(idUsuario: number, mensagem: MensagemDePush): void {
    const completa = { messageId: randomUUID(), ...mensagem };
    for (const [token, dono] of this.#donos) {
      if (dono !== idUsuario) continue;
      const ouvintes = this.#ouvintes.get(token);
      if (ouvintes?.size) for (const ouvinte of ouvintes) ouvinte(completa);
      else this.#guardadas.set(token, [...(this.#guardadas.get(token) ?? []), completa]);
    }
  }

  /** Whether the user has the app open on some device. */
  temAppAberto(idUsuario: number): boolean {
    return [...this.#donos].some(([token, dono]) => dono === idUsuario && this.#ouvintes.get(token)?.size);
  }

  /** Delivers the messages of a device to the listener, until the returned function is called. */
  ouvir(token: string, ouvinte: Ouvinte): () => void {
    const ouvintes = this.#ouvintes.get(token) ?? new Set();
    this.#ouvintes.set(token, ouvintes.add(ouvinte));
    for (const mensagem of this.#guardadas.get(token) ?? []) ouvinte(mensagem);
    this.#guardadas.delete(token);
    return () => ouvintes.delete(ouvinte);
  }
}

export const push = () => new ServicoDePush();
