import { Bloc, descartavel, type EstadosDaAcao, type Execucao } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import { foiRecusado, motivoDoBackend } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Formulario } from '#/core/formularios/Formulario';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { EnderecoRepository } from '#/features/autenticacao/dados/EnderecoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { Usuario } from '#/models/usuarios';
import {
  CAMPOS,
  comMudancas,
  type DadosDoPerfil,
  dadosDoPerfil,
  type NomeDoCampo,
  PARTES_DA_CONTA,
} from './dadosDoPerfil';

interface PerfilState {
  readonly caso:
    | 'PerfilInicial'
    | 'PerfilCarregando'
    | 'PerfilCarregado'
    | 'PerfilErroAoCarregar'
    /** Only the stored profile can be shown. */
    | 'PerfilSemConexao'
    | 'PerfilSalvando'
    | 'PerfilSalvo'
    | 'PerfilErroAoSalvar'
    | 'PerfilNaoSalvoSemConexao';
  /** Whether a change is being sent. What comes before that, such as fetching details, saves nothing. */
  readonly enviado?: boolean;
  /** Whether a failed change may have been saved: it was sent, but not refused. */
  readonly semResposta?: boolean;
  /** Why the back-end has refused a change, in its own words. */
  readonly motivo?: string | undefined;
}

interface PerfilEvent {
  readonly caso: 'CarregarPerfilEvent' | 'SalvarPerfilEvent';
}

interface Colaboradores {
  readonly usuarios: UsuarioRepository;
  readonly enderecos: EnderecoRepository;
  readonly conexao: ConnectivityService;
  readonly novidades: Pick<Novidades, 'ouvir'>;
  /** Tells the rest of the app about changes of the user. */
  readonly quem: UsuarioBloc;
  readonly usuario: Usuario;
}

const AO_CARREGAR: EstadosDaAcao<PerfilState> = {
  fazendo: 'PerfilCarregando',
  feito: 'PerfilCarregado',
  falha: 'PerfilErroAoCarregar',
  semConexao: 'PerfilSemConexao',
};
/** While the profile is fetched again, the old one stays on the screen, and people may be typing. */
const AO_RECARREGAR: EstadosDaAcao<PerfilState> = { ...AO_CARREGAR, falha: 'PerfilCarregado' };
const AO_SALVAR: EstadosDaAcao<PerfilState> = {
  fazendo: 'PerfilSalvando',
  feito: 'PerfilSalvo',
  falha: 'PerfilErroAoSalvar',
  semConexao: 'PerfilNaoSalvoSemConexao',
};

/** Shows the profile, and saves changes. What people type stays until they save it or leave. */
export class PerfilBloc extends Bloc<PerfilEvent, PerfilState> {
  readonly formulario: Formulario<DadosDoPerfil>;
  #carga: Promise<unknown> = Promise.resolve();
  #carregado = false;
  /** What the back-end may have saved, although its answer got lost. */
  #talvezSalvos: readonly NomeDoCampo[] = [];

  constructor(private readonly com: Colaboradores) {
    super({ caso: 'PerfilInicial' });
    this.formulario = new Formulario<DadosDoPerfil>(CAMPOS, dadosDoPerfil(com.usuario));
    this.tratar({
      CarregarPerfilEvent: [this.carregar, descartavel],
      SalvarPerfilEvent: [this.salvar, descartavel],
    });
    this.aoFechar(
      com.novidades.ouvir(({ conectado }) => {
        if (conectado) this.enviar({ caso: 'CarregarPerfilEvent' });
      }),
    );
  }

  private async carregar(_: unknown, execucao: Execucao<PerfilState>): Promise<void> {
    const { conexao, usuarios, usuario } = this.com;
    const andamento = this.#carregado ? AO_RECARREGAR : AO_CARREGAR;
    const carga = this.agir(execucao, conexao, andamento, async () => {
      this.adotar(await usuarios.consultarPeloId(usuario.id));
      this.#carregado = true;
    });
    this.#carga = carga;
    await carga;
  }

  private async salvar(_: unknown, execucao: Execucao<PerfilState>): Promise<void> {
    // Wait for the newest data: bank accounts and phones are sent as a whole, with the parts
    // that people haven't changed.
    await this.#carga;
    if (this.state.caso === 'PerfilErroAoCarregar') return;
    const { conexao, usuarios, usuario } = this.com;
    const enviar = async () => {
      if (this.#talvezSalvos.length > 0) {
        const atual = await usuarios.consultarPeloId(usuario.id);
        const { valores } = this.formulario;
        this.adotar(atual);
        // If people have put the old values back, that is a change by now.
        for (const nome of this.#talvezSalvos) this.formulario.alterar(nome, valores[nome]);
        this.#talvezSalvos = [];
      }
      await this.completarEndereco();
      // People who have left were told that their change isn't saved.
      if (this.fechado) return;
      this.mudar(execucao, 'PerfilSalvando', { enviado: true });
      let mudancas: Partial<DadosDoPerfil> = {};
      const salvo = await usuarios.alterar((atual) => {
        this.mostrar(atual);
        mudancas = this.formulario.mudancas;
        return comMudancas(atual, mudancas);
      });
      // What was sent is no change any more, even if it is stored otherwise: without the blanks around it.
      this.formulario.guardado(mudancas);
      this.adotar(salvo);
    };
    await this.agir(execucao, conexao, AO_SALVAR, enviar, {
      fim: () => ({ enviado: false }),
      aoFalhar: (erro) => {
        const semResposta = this.state.enviado === true && !foiRecusado(erro);
        if (semResposta) this.#talvezSalvos = Object.keys(this.formulario.mudancas) as NomeDoCampo[];
        return { semResposta, motivo: this.state.enviado ? motivoDoBackend(erro) : undefined };
      },
    });
  }

  /** Fetches the details of a new home address: the search only tells its text and city. */
  private async completarEndereco(): Promise<void> {
    const { enderecoResidencia: endereco } = this.formulario.mudancas;
    if (!endereco?.placeId) return;
    try {
      const inteiro = await this.com.enderecos.consultarDaApiPorPlaceId(endereco.placeId);
      this.formulario.alterar('enderecoResidencia', inteiro);
    } catch (erro) {
      this.formulario.recusar('enderecoResidencia', 'falha_alterar_endereco_residencia');
      throw erro;
    }
  }

  private adotar(usuario: Usuario): void {
    const { quem } = this.com;
    if (!iguais(usuario, quem.state.usuario)) quem.enviar({ caso: 'UsuarioAtualizadoEvent', usuario });
    this.mostrar(usuario);
  }

  /**
   * Shows newer data. What people have changed stays; of a bank account also the other parts, since its number is worth
   * nothing at another bank.
   */
  private mostrar(usuario: Usuario): void {
    const { formulario } = this;
    const { mudancas, valores } = formulario;
    formulario.atualizar(dadosDoPerfil(usuario));
    if (!PARTES_DA_CONTA.some((parte) => parte in mudancas)) return;
    for (const parte of PARTES_DA_CONTA) formulario.alterar(parte, valores[parte] as never);
  }
}

export const criarPerfilBloc =
  (usuario: Usuario) =>
  (ler: Ler): PerfilBloc =>
    new PerfilBloc({
      usuarios: ler(UsuarioRepository),
      enderecos: ler(EnderecoRepository),
      conexao: ler(ConnectivityService),
      novidades: ler(Novidades),
      quem: ler(UsuarioBloc),
      usuario,
    });
