/*
 * Runs the bloc, the repository and the store against a fake network and a store in memory, and
 * checks which images two views show, the plain ground first and the white logo second. Opening
 * the same `Aparelho` again after `cleanup` stands for a restart of the app: the bloc is new, the
 * stored logos remain. Tests then swap `logos` and call `mudarRede` to set off another sync.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { Resposta } from '#/core/http/Resposta';
import { idDoLicenciado } from '#/core/licenciado';
import { armazemLocal } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { LogotipoDoLicenciadoStore } from '#/core/store/caixas';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { pintarImagem } from '#/ui/avatares/pintarImagem';
import { uriDaImagem } from '#/ui/avatares/uriDaImagem';
import { LogotipoBloc } from './LogotipoBloc';
import { LogotipoView } from './LogotipoView';

afterEach(cleanup);

type Logos = Record<string, Uint8Array>;
/**
 * Different colours give different bytes, so a mix-up of two variants shows in the comparison.
 */
const [padrao, transparente, branco, novo] = (await Promise.all(
  ['orange', 'teal', 'white', 'gray'].map(pintarImagem),
)) as [Uint8Array, Uint8Array, Uint8Array, Uint8Array];
/**
 * The keys are the last part of the addresses that `LogotipoDataSource` requests, not the field
 * names of the stored logo.
 */
const todos = { logotipo: padrao, logotipoTransparente: transparente, logotipoBranco: branco };

/** A device whose network only has these logos. */
class Aparelho {
  logos: Logos = {};
  /**
   * Does nothing until `abrir` has run and the connectivity service listens. From then on it calls
   * that listener.
   */
  mudarRede: (tipo: TipoDeRede) => void = () => undefined;
  /**
   * Belongs to the device and not to one opening, so a second `abrir` finds what the first one
   * stored.
   */
  readonly #armazem = armazemEmMemoria();
  readonly esquecer = () => new LogotipoDoLicenciadoStore(this.#armazem).clear();

  abrir(logos: Logos) {
    this.logos = logos;
    const cliente = new ClienteAberto('https://x');
    cliente.enviar = async (endereco, { method }) => {
      // Looked up at the time of the request, so a test can change the network after opening. An
      // address that ends in `/121/logotipoBranco` yields the key `logotipoBranco`.
      const bytes = this.logos[endereco.split('/').at(-1) ?? ''];
      const headers = new Headers({ 'content-type': 'image/png; charset=utf-8' });
      // A logo that isn't there answers 404, which ends the sync with an error. Logos stored
      // before it stay.
      return new Resposta(bytes ? 200 : 404, headers, bytes ?? new Uint8Array(), {
        metodo: method,
        endereco,
      });
    };
    const rede = {
      cabecalhos: {},
      tipo: async () => 'wifi' as const,
      ouvir: (ouvinte: (tipo: TipoDeRede) => void) => {
        this.mudarRede = ouvinte;
        return () => undefined;
      },
    };
    const escopo = new Escopo()
      .prover(ClienteAberto, () => cliente)
      .prover(armazemLocal, () => this.#armazem)
      .prover(idDoLicenciado, () => 121)
      .prover(ConnectivityService, () => new ConnectivityService(rede));
    render(
      <ProvedorDeEscopo escopo={escopo}>
        <LogotipoView altura={30} />
        <LogotipoView altura={30} branco />
      </ProvedorDeEscopo>,
    );
    return escopo.ler(LogotipoBloc);
  }
}

const vistos = () => [...document.querySelectorAll('img')].map(({ src }) => src);
const mostra = (...logos: Uint8Array[]) => waitFor(() => expect(vistos()).toEqual(logos.map(uriDaImagem)));

test('each ground has its logo, byte by byte; a licensee with one logo shows it on both', async () => {
  new Aparelho().abrir(todos);
  await mostra(transparente, branco);
  cleanup();
  // The second download fails here, after the plain logo was stored. With the other two missing,
  // `variante` picks the plain one for both grounds.
  new Aparelho().abrir({ logotipo: padrao });
  await mostra(padrao, padrao);
});

test('logos stay on the device, and are fetched anew when the network changes', async () => {
  const aparelho = new Aparelho();
  aparelho.abrir(todos);
  await mostra(transparente, branco);
  cleanup();

  const bloc = aparelho.abrir({});
  // Waits for the failed sync first, so that the next check is about what stays after it.
  await waitFor(() => expect(bloc.state.caso).toBe('LogotipoErroAoSincronizar'));
  await mostra(transparente, branco);
  aparelho.logos = { ...todos, logotipoBranco: novo };
  aparelho.mudarRede('movel');
  await mostra(transparente, novo);
});

test('the logos stay in sight after a login, which empties the store, and without a network', async () => {
  const aparelho = new Aparelho();
  const bloc = aparelho.abrir(todos);
  // The store must be full before it is emptied, or the rest of the sync would fill it again.
  await waitFor(() => expect(bloc.state.caso).toBe('LogotipoSincronizado'));
  // From here on the bloc's state is the only place that has the logos. `consultar` in the bloc
  // takes them from there.
  await aparelho.esquecer();
  aparelho.logos = {};
  aparelho.mudarRede('nenhuma');
  await waitFor(() => expect(bloc.state.caso).toBe('LogotipoErroAoSincronizar'));
  await mostra(transparente, branco);
});

test('a login that empties the store while logos are fetched loses none of them', async () => {
  const aparelho = new Aparelho();
  // The getter runs when the third logo is requested, after two were stored. The repository keeps
  // all of them in a local variable, so its last `put` writes back the two that were cleared.
  const logos = Object.defineProperty({ ...todos }, 'logotipoBranco', {
    get: () => {
      void aparelho.esquecer();
      return branco;
    },
  });
  aparelho.abrir(logos);
  await mostra(transparente, branco);
});

test('without any logo there is a text', async () => {
  new Aparelho().abrir({});
  // Two, because both views turn to the remote address, fail to load it and show the text.
  expect(await screen.findAllByText('Imagem indisponível')).toHaveLength(2);
});
