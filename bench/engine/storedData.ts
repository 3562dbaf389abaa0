/*
 * Prepares the data with which a simulated phone starts, by running the app's own login,
 * repositories and stores against a backend. They write to files and secrets held in memory, which
 * are read out once everything is stored. The login comes first, since its session is needed to
 * ask for the licensee and to note the owner. The result is plain objects of strings, so that it
 * can pass through JSON into the engine's script.
 */
import { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { donoDaSessao } from '#/core/http/ApiClient';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { IdiomaRepository } from '#/core/i18n/IdiomaRepository';
import { idDoLicenciado } from '#/core/licenciado';
import { armazemLocal } from '#/core/store/Armazem';
import { armazemEmMemoria, segredosEmMemoria } from '#/core/store/armazemEmMemoria';
import { TipoPadraoDeComprovanteStore, TokenDePushStore } from '#/core/store/caixas';
import { checkStorageVersion } from '#/core/store/checkStorageVersion';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { EstadoDoAppRepository } from '#/features/autenticacao/dados/EstadoDoAppRepository';
import { LicenciadoRepository } from '#/features/autenticacao/dados/LicenciadoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { TokenDePush } from '#/models/app';
import { TipoDeItemDePlano } from '#/models/politicas';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { fillBoxes, type Seed } from '../seed';

/** The unencrypted files and secrets of a phone on which Ana has logged in. */
export async function storedData(backend: string, seed: Seed) {
  const arquivos = new ArquivosEmMemoria();
  const segredos = new Map<string, string>();
  const armazem = armazemEmMemoria({
    arquivos,
    segredos: segredosEmMemoria(segredos),
    // The cipher only copies its blocks, which keeps the files' content readable. The simulated
    // phone's cipher also gives back the bytes it gets, so both sides agree.
    criarAes: () => ({ cifrar: (blocos) => blocos.slice(), decifrar: (blocos) => blocos.slice() }),
  });
  const rede = { cabecalhos: {}, tipo: async () => 'wifi' as const, ouvir: () => () => {} };
  // The licensee's id, 121, must stay the same here, in the login and in the query below.
  const { ler } = new Escopo()
    .prover(armazemLocal, () => armazem)
    .prover(idDoLicenciado, () => 121)
    .prover(donoDaSessao, (ler) => ler(AutenticacaoRepository))
    .prover(ClienteAberto, () => new ClienteAberto(backend))
    .prover(ConnectivityService, () => new ConnectivityService(rede));
  const ana = { idLicenciado: 121, usuario: 'ana', senha: 'Senha1', nomeLicenciado: 'tamarindo' };
  const sessao = await ler(AutenticacaoRepository).loginPorSenha(ana);
  const licenciado = await ler(LicenciadoRepository).consultarLicenciadoAutenticado(121, sessao);
  // The push token below names this same user, 7.
  const usuario = await ler(UsuarioRepository).consultarPeloId(7);
  await ler(EstadoDoAppRepository).put({ licenciado, usuario });
  await ler(EstadoDoAppRepository).anotarDono(sessao);
  // Also store what the first start of the app stores.
  await checkStorageVersion(armazem);
  await ler(IdiomaRepository).salvarIdioma('pt-br');
  await new TokenDePushStore(armazem).put(
    new TokenDePush({ idUsuario: 7, token: 'a', plataforma: 'android' }),
  );
  await fillBoxes(armazem, seed);
  const refeicao = new TipoDeItemDePlano({ id: 111, nome: 'Refeição', categoria: 'Alimentacao' });
  await new TipoPadraoDeComprovanteStore(armazem).put(refeicao);
  const files = await Promise.all(
    (await arquivos.listar()).map(async (nome) => {
      // Latin-1 gives each byte one character with the same code, such as 255 for 0xff, so the
      // simulated phone gets the bytes back with charCodeAt(0). UTF-8 would replace invalid bytes.
      const bytes = (await arquivos.ler(nome)) ?? [];
      return [nome, Buffer.from(bytes).toString('latin1')] as const;
    }),
  );
  // JSON would turn a Map into {}, hence the plain object.
  return { files: Object.fromEntries(files), secrets: Object.fromEntries(segredos) };
}
