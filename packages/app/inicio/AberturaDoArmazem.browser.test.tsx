/*
 * Checks how AberturaDoArmazem recovers when the stored session can't be decrypted. One store
 * writes a session and an unsent expense, then a second store opens the same files with an
 * unusable key. Choosing to leave must wipe the session, keep the expense and let the content
 * appear.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, test } from 'vitest';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { armazemLocal } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { DespesaOfflineStore, SessaoStore } from '#/core/store/caixas';
import { boxesWipedOnKeyLoss } from '#/core/store/listasDeCaixas';
import { Despesa } from '#/models/despesas';
import { despesa } from '#/models/exemplos';
import { Sessao } from '#/models/sessao';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { AberturaDoArmazem } from './AberturaDoArmazem';

afterEach(cleanup);

test('people whose session can’t be read can log in anew, and keep what they haven’t sent', async () => {
  const arquivos = new ArquivosEmMemoria();
  const antes = armazemEmMemoria({ arquivos });
  await new SessaoStore(antes).put(new Sessao({ accessToken: 'a', licenciado: 121 }));
  await new DespesaOfflineStore(antes).put(Despesa.fromJson(despesa));
  await antes.fechar();

  // Stands for a device that kept its files but lost the right key.
  const segredos = new Map([['box_key', 'ilegível']]);
  // Sharing arquivos carries the data over; with new files there would be no unreadable session to
  // recover from.
  const depois = armazemEmMemoria({
    arquivos,
    cifradas: boxesWipedOnKeyLoss,
    segredos: {
      ler: async (nome) => segredos.get(nome),
      gravar: async (nome, valor) => void segredos.set(nome, valor),
      apagar: async (nome) => void segredos.delete(nome),
    },
  });
  render(
    <ProvedorDeEscopo escopo={new Escopo().prover(armazemLocal, () => depois)}>
      <AberturaDoArmazem>
        <Text>Aberto</Text>
      </AberturaDoArmazem>
    </ProvedorDeEscopo>,
  );
  // The wait is a check too: findByText rejects if the button never appears.
  fireEvent.click(await screen.findByText('Sair'));
  await screen.findByText('Aberto');
  // The two checks belong together: wiping everything would pass the first but fail the second.
  expect(await new SessaoStore(depois).fetch()).toBeUndefined();
  expect(await new DespesaOfflineStore(depois).fetchAll()).toHaveLength(1);
});
