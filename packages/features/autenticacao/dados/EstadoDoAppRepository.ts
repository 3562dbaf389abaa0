import { doApp } from '#/base/Escopo';
import { donoDe } from '#/core/saida/CadernoDeSaida';
import { DonoDosDadosStore, EstadoDoAppStore } from '#/core/store/caixas';
import { DonoDosDados, EstadoDoApp } from '#/models/app';
import type { Sessao } from '#/models/sessao';

/** Who used the app last, so that it can show their data before any request, and to nobody else. */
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

  /** The state as this session left it; another licensee has another. */
  async consultarDe({ licenciado, idUsuario }: Sessao): Promise<EstadoDoApp | undefined> {
    const guardado = await this.fetch();
    const ehDela = guardado?.licenciado?.id === licenciado && guardado.usuario?.id === idUsuario;
    return ehDela ? guardado : undefined;
  }

  /** Whether nothing on the device is another person's. */
  async pertenceA(sessao: Sessao): Promise<boolean> {
    const dono = await this.donos.fetch();
    if (dono) return dono.acessos.includes(donoDe(sessao));
    // Earlier versions noted no owner.
    return !(await this.fetch()) || (await this.consultarDe(sessao)) !== undefined;
  }

  /** Notes whose data will lie here. People who also log in at another licensee stay the same. */
  async anotarDono(sessao: Sessao): Promise<void> {
    const { acessos = [] } = (await this.donos.fetch()) ?? {};
    const acesso = donoDe(sessao);
    if (acessos.includes(acesso)) return;
    await this.donos.put(new DonoDosDados({ acessos: [...acessos, acesso] }));
  }

  /** Whatever happened last, the next start finds somebody who is logged in and loaded. */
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
