import { doApp } from '#/base/Escopo';
import { donoDe } from '#/core/saida/CadernoDeSaida';
import { DonoDosDadosStore, EstadoDoAppStore } from '#/core/store/caixas';
import { DonoDosDados, EstadoDoApp } from '#/models/app';
import type { Sessao } from '#/models/sessao';

/**
 * Stores who has used the app last. At the next start the app shows their data before any request, but to nobody else.
 */
export class EstadoDoAppRepository {
  static readonly receita = doApp(
    (ler) => new EstadoDoAppRepository(ler(EstadoDoAppStore), ler(DonoDosDadosStore)),
  );

  constructor(
    private readonly store: EstadoDoAppStore,
    private readonly donos: DonoDosDadosStore,
  ) {}

  fetch(): Promise<EstadoDoApp | undefined> {
    return this.store.fetch();
  }

  /** The stored state, if it belongs to this session's person and licensee. */
  async consultarDe({ licenciado, idUsuario }: Sessao): Promise<EstadoDoApp | undefined> {
    const guardado = await this.fetch();
    const ehDela = guardado?.licenciado?.id === licenciado && guardado.usuario?.id === idUsuario;
    return ehDela ? guardado : undefined;
  }

  /** Whether all data on the device belong to this session's person. */
  async pertenceA(sessao: Sessao): Promise<boolean> {
    const dono = await this.donos.fetch();
    if (dono) return dono.acessos.includes(donoDe(sessao));
    // Earlier versions didn't store an owner, only this state. Without it, the boxes hold at most what a synchronisation
    // still wrote after the last logout, and what waits to be sent, if the key was lost.
    return (await this.consultarDe(sessao)) !== undefined;
  }

  /** Stores who owns the data from now on. If the same person logs in at another licensee, both logins are owners. */
  async anotarDono(sessao: Sessao): Promise<void> {
    const { acessos = [] } = (await this.donos.fetch()) ?? {};
    const acesso = donoDe(sessao);
    if (acessos.includes(acesso)) return;
    await this.donos.put(new DonoDosDados({ acessos: [...acessos, acesso] }));
  }

  /**
   * Stores the state. It always says "loaded", whatever happened last, since that is how the next start should begin.
   */
  put({ licenciado, usuario, ultimoAcesso }: Partial<EstadoDoApp>): Promise<void> {
    return this.store.put(
      new EstadoDoApp({
        status: 'carregado',
        statusAutenticacao: 'autenticado',
        licenciado,
        usuario,
        ultimoAcesso,
      }),
    );
  }
}
