import { onTestFinished, vi } from 'vitest';
import { Emissor } from '#/base/Emissor';
import { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Rascunhos } from '#/core/formularios/Rascunhos';
import { donoDaSessao } from '#/core/http/ApiClient';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { idDoLicenciado } from '#/core/licenciado';
import { caixasDoCarteiro } from '#/core/saida/Carteiro';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { armazemLocal } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { RascunhoStore } from '#/core/store/caixas';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { capturas } from '#/features/capturas';
import type { TipoDeRede } from '#/platform/rede.tipos';
import type { Backend } from '../../../backend/servidor';
import { backendDeTeste } from '../../../backend/testes/cliente';

interface Opcoes {
  readonly backend?: Backend;
  /** The data that earlier runs of the app have stored. */
  readonly armazem?: ReturnType<typeof armazemEmMemoria>;
  readonly rede?: TipoDeRede;
  /** Replaces parts of the app for the test: `(escopo) => escopo.prover(…)`. */
  readonly trocar?: (escopo: Escopo) => unknown;
}

/**
 * A phone with the app and a local back-end. If a user is given, they are logged in:
 *
 *   const { ler, backend, armazem, desligar, mudarRede } = await aparelhoDeTeste('ana');
 *
 * To start the app again with what it left on the phone:
 *
 *   desligar();
 *   const depois = await aparelhoDeTeste(undefined, { backend, armazem });
 */
export async function aparelhoDeTeste(usuario?: string, opcoes: Opcoes = {}) {
  const { backend = await backendDeTeste(), armazem = armazemEmMemoria(), trocar } = opcoes;
  let tipoDeRede = opcoes.rede ?? 'wifi';
  const ouvintes = new Set<(tipo: TipoDeRede) => void>();
  const rede = {
    cabecalhos: {},
    tipo: async () => tipoDeRede,
    ouvir: (ouvinte: (tipo: TipoDeRede) => void) => {
      ouvintes.add(ouvinte);
      return () => ouvintes.delete(ouvinte);
    },
  };
  const app = new Escopo()
    .prover(armazemLocal, () => armazem)
    .prover(idDoLicenciado, () => 121)
    .prover(caixasDoCarteiro, capturas)
    .prover(donoDaSessao, (ler) => ler(AutenticacaoRepository))
    .prover(ClienteAberto, () => new ClienteAberto(backend.endereco))
    .prover(ConnectivityService, () => new ConnectivityService(rede));
  const ciclo = new Emissor<boolean>();
  const escopo = new Escopo(app)
    .prover(
      Rascunhos,
      (ler) => new Rascunhos(ler(RascunhoStore), { emSegundoPlano: false, ouvir: ciclo.ouvir }),
    )
    .prover(Novidades, (ler) => new Novidades(ler(ConnectivityService), ler(AuxiliarDeSincronizacao), ciclo));
  trocar?.(escopo);
  const desligar = () => {
    escopo.fechar();
    app.fechar();
  };
  onTestFinished(desligar);
  if (usuario) {
    const quem = { idLicenciado: 121, usuario, senha: 'Senha1', nomeLicenciado: 'tamarindo' };
    await escopo.ler(AutenticacaoRepository).loginPorSenha(quem);
  }
  return {
    backend,
    armazem,
    escopo,
    ler: escopo.ler,
    desligar,
    /** People come back to the app after almost an hour. */
    voltarDepois() {
      vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 59 * 60_000 });
      onTestFinished(() => void vi.useRealTimers());
      ciclo.emitir(false);
    },
    mudarRede(tipo: TipoDeRede) {
      tipoDeRede = tipo;
      for (const ouvinte of ouvintes) ouvinte(tipo);
    },
  };
}
