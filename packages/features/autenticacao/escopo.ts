import type { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ApiClient } from '#/core/http/ApiClient';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Armazem } from '#/core/store/Armazem';
import {
  AutorizadorDelegadoStore,
  EnderecoStore,
  EstadoDoAppStore,
  InstituicaoBancariaStore,
  LicenciadoStore,
  NacionalidadeStore,
  QTokenPinStore,
  SessaoStore,
  SingleSignOnStore,
  UsuarioStore,
} from '#/core/store/caixas';
import { boxesWipedOnLogout } from '#/core/store/listasDeCaixas';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { infoDoApp } from '#/platform/infoDoApp';
import { usuarioAtual } from '#/ui/avatares/usuarioAtual';
import { AcessoLegadoDataSource } from './dados/AcessoLegadoDataSource';
import { AutenticacaoDataSource } from './dados/AutenticacaoDataSource';
import { AutenticacaoRepository } from './dados/AutenticacaoRepository';
import { AutorizadorDelegadoRepository } from './dados/AutorizadorDelegadoRepository';
import { EnderecoDataSource } from './dados/EnderecoDataSource';
import { EnderecoRepository } from './dados/EnderecoRepository';
import { InstituicaoBancariaRepository } from './dados/InstituicaoBancariaRepository';
import { InstituicoesBancariasDataSource } from './dados/InstituicoesBancariasDataSource';
import { LicenciadoRepository } from './dados/LicenciadoRepository';
import { LicenciadosDataSource } from './dados/LicenciadosDataSource';
import { NacionalidadeRepository } from './dados/NacionalidadeRepository';
import { PaisesDataSource } from './dados/PaisesDataSource';
import { PerfisAcessoDataSource } from './dados/PerfisAcessoDataSource';
import { QTokenRepository } from './dados/QTokenRepository';
import { SingleSignOnDataSource } from './dados/SingleSignOnDataSource';
import { SingleSignOnRepository } from './dados/SingleSignOnRepository';
import { UsuarioDataSource } from './dados/UsuarioDataSource';
import { UsuarioRepository } from './dados/UsuarioRepository';
import { UsuariosDataSource } from './dados/UsuariosDataSource';
import { AutenticacaoBloc } from './sessao/AutenticacaoBloc';
import { AcessosDataSource } from './usuario/AcessosDataSource';
import { EstadoDoAppRepository } from './usuario/EstadoDoAppRepository';
import { UsuarioBloc } from './usuario/UsuarioBloc';

/** The licensee that this app serves. */
export const ID_LICENCIADO = 121;

/** The session ends by itself, so that a person can also log in where another one's data is deleted. */
const CAIXAS_DA_PESSOA = boxesWipedOnLogout.filter((nome) => nome !== SessaoStore.boxName);

/** Who uses the app, and how its requests say so. */
export const proverAutenticacao = (escopo: Escopo): Escopo =>
  escopo
    .prover(ApiClient, (ler) => new ApiClient(ler(ClienteAberto), ler(AutenticacaoRepository)))
    .prover(
      AutenticacaoRepository,
      (ler) =>
        new AutenticacaoRepository(
          new AutenticacaoDataSource(ler(ClienteAberto)),
          new SessaoStore(ler(Armazem)),
          () => ler(Armazem).deleteBoxes(CAIXAS_DA_PESSOA),
        ),
    )
    .prover(AutenticacaoBloc, (ler) => new AutenticacaoBloc(ler(AutenticacaoRepository)))
    .prover(
      SingleSignOnRepository,
      (ler) =>
        new SingleSignOnRepository(
          new SingleSignOnDataSource(ler(ClienteAberto)),
          new SingleSignOnStore(ler(Armazem)),
        ),
    )
    .prover(
      LicenciadoRepository,
      (ler) =>
        new LicenciadoRepository(
          new LicenciadosDataSource(ler(ClienteAberto)),
          new LicenciadoStore(ler(Armazem)),
          ID_LICENCIADO,
        ),
    )
    .prover(
      UsuarioRepository,
      (ler) =>
        new UsuarioRepository(
          new UsuarioDataSource(ler(ApiClient)),
          new PerfisAcessoDataSource(ler(ApiClient)),
          new UsuarioStore(ler(Armazem)),
        ),
    )
    .prover(
      QTokenRepository,
      (ler) =>
        new QTokenRepository(new AcessoLegadoDataSource(ler(ApiClient)), new QTokenPinStore(ler(Armazem))),
    )
    .prover(
      InstituicaoBancariaRepository,
      (ler) =>
        new InstituicaoBancariaRepository(
          new InstituicoesBancariasDataSource(ler(ApiClient)),
          new InstituicaoBancariaStore(ler(Armazem)),
        ),
    )
    .prover(
      NacionalidadeRepository,
      (ler) =>
        new NacionalidadeRepository(
          new PaisesDataSource(ler(ApiClient)),
          new NacionalidadeStore(ler(Armazem)),
        ),
    )
    .prover(
      AutorizadorDelegadoRepository,
      (ler) =>
        new AutorizadorDelegadoRepository(
          new UsuariosDataSource(ler(ApiClient)),
          new AutorizadorDelegadoStore(ler(Armazem)),
        ),
    )
    .prover(
      EnderecoRepository,
      (ler) =>
        new EnderecoRepository(new EnderecoDataSource(ler(ApiClient)), new EnderecoStore(ler(Armazem))),
    )
    .prover(
      UsuarioBloc,
      (ler) =>
        new UsuarioBloc({
          autenticacaoBloc: ler(AutenticacaoBloc),
          autenticacao: ler(AutenticacaoRepository),
          logins: new AutenticacaoDataSource(ler(ClienteAberto)),
          estados: new EstadoDoAppRepository(new EstadoDoAppStore(ler(Armazem))),
          licenciados: ler(LicenciadoRepository),
          usuarios: ler(UsuarioRepository),
          acessos: new AcessosDataSource(ler(ApiClient)),
          connectivity: ler(ConnectivityService),
          auxiliar: ler(AuxiliarDeSincronizacao),
          cicloDeVida,
          info: infoDoApp,
        }),
    )
    .prover(usuarioAtual, (ler) => ler(UsuarioBloc));
