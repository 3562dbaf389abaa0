/*
 * Sends a new profile photo or removes the present one, depending on whether the event has an
 * `imagem`. Both ways run through `agir`, which gets the matching table of states and the work to
 * do. The repository answers with a user, which is passed on to `UsuarioBloc`, so the rest of the
 * app learns of the change from there.
 */
import { Bloc, descartavel, type EstadosDaAcao, type Execucao } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';
import { SemSessaoException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { FotoDePerfilRepository } from '#/features/autenticacao/dados/FotoDePerfilRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { ArquivoDeImagem } from '#/models/despesas';

interface FotoDePerfilState {
  readonly caso:
    | 'FotoDePerfilInicial'
    | 'EnviandoFotoDePerfil'
    | 'FotoDePerfilAtualizada'
    | 'FalhaAoAtualizarFoto'
    | 'RemovendoFotoDePerfil'
    | 'FotoDePerfilRemovida'
    | 'FalhaAoRemoverFoto'
    | 'FotoDePerfilSemConexao';
}

interface TrocarFotoDePerfilEvent {
  readonly caso: 'TrocarFotoDePerfilEvent';
  /** Makes the new photo; without one, the present photo is removed. */
  readonly imagem: (() => Promise<ArquivoDeImagem>) | undefined;
}

/**
 * This table and the next differ in all states but the one for a missing connection, which they
 * share.
 */
const AO_ENVIAR: EstadosDaAcao<FotoDePerfilState> = {
  fazendo: 'EnviandoFotoDePerfil',
  feito: 'FotoDePerfilAtualizada',
  falha: 'FalhaAoAtualizarFoto',
  semConexao: 'FotoDePerfilSemConexao',
};
const AO_REMOVER: EstadosDaAcao<FotoDePerfilState> = {
  fazendo: 'RemovendoFotoDePerfil',
  feito: 'FotoDePerfilRemovida',
  falha: 'FalhaAoRemoverFoto',
  semConexao: 'FotoDePerfilSemConexao',
};

/** Changes the user's photo. The old one stays until the back-end has accepted the new one. */
export class FotoDePerfilBloc extends Bloc<TrocarFotoDePerfilEvent, FotoDePerfilState> {
  static readonly receita = doLogin(
    (ler) => new FotoDePerfilBloc(ler(FotoDePerfilRepository), ler(ConnectivityService), ler(UsuarioBloc)),
  );

  constructor(
    private readonly fotos: FotoDePerfilRepository,
    private readonly conexao: ConnectivityService,
    private readonly quem: UsuarioBloc,
  ) {
    super({ caso: 'FotoDePerfilInicial' });
    this.tratar({ TrocarFotoDePerfilEvent: [this.trocar, descartavel] });
  }

  private async trocar(
    { imagem }: TrocarFotoDePerfilEvent,
    execucao: Execucao<FotoDePerfilState>,
  ): Promise<void> {
    await this.agir(execucao, this.conexao, imagem ? AO_ENVIAR : AO_REMOVER, async () => {
      const { usuario: atual } = this.quem.state;
      // Checked before `imagem()` is called, so that no photo is prepared when nobody is logged
      // in.
      if (!atual) throw new SemSessaoException();
      // The photo is made inside the action, so the time that it takes belongs to the sending
      // state. Removal needs the present user instead of a file.
      const usuario = await (imagem ? this.fotos.enviar(await imagem()) : this.fotos.remover(atual));
      // Reached only when the repository call has succeeded; if it rejects, `UsuarioBloc` keeps
      // the user with the old photo.
      this.quem.enviar({ caso: 'UsuarioAtualizadoEvent', usuario });
    });
  }
}
