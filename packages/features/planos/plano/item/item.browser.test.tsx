import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { Emissor } from '#/base/Emissor';
import { Escopo } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Rascunhos } from '#/core/formularios/Rascunhos';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { DespesaRepository } from '#/features/despesas/dados/DespesaRepository';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { Despesa, ItemDePlanejamento, type ItemDePlano } from '#/models/despesas';
import { despesa, plano as exemplo, itemDePlanejamento } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { AcoesDoItemDoPlano } from './AcoesDoItemDoPlano';
import { abrirItemPlanoModal } from './abrirItemPlanoModal';

afterEach(async () => {
  await fecharSobreposicoes();
  cleanup();
});

const almoco = Despesa.fromJson({ ...despesa, comprovante: null, idOffline: null });
const adiantamento = ItemDePlanejamento.fromJson({ ...itemDePlanejamento, servico: null, status: 'Criado' });
const voo = ItemDePlanejamento.fromJson({ ...itemDePlanejamento, status: 'Criado' });
const offline = almoco.copyWith({ id: 0, idOffline: 17 });

const com = (...itens: ItemDePlano[]) =>
  Plano.fromJson({ ...exemplo, status: 'Aberto' }).copyWith({
    id: 132,
    despesas: itens.filter((item) => item instanceof Despesa),
    planejamento: itens.filter((item) => item instanceof ItemDePlanejamento),
  });

let planoGuardado = com(almoco);
const planosAtualizados = new Emissor<{ readonly itens: readonly Plano[] }>();
/** The repositories that save receipts. They do nothing here. */
const escopo = new Escopo();
for (const classe of [
  ConnectivityService,
  UsuarioBloc,
  DespesaOfflineRepository,
  DespesaRepository,
  TipoDeItemDePlanoRepository,
  Rascunhos,
  OpcoesMostrarDialogoNovamenteRepository,
  PlanoRepository,
]) {
  escopo.prover<object>(classe, () => ({
    state: {},
    consultarPlanoPorId: async () => planoGuardado,
    planosAtualizados,
  }));
}

test.each<[string, ItemDePlano, Plano, 'plano' | 'servico' | undefined, string[]]>([
  ['a new expense', almoco, com(almoco), undefined, ['Prestar contas', 'Editar despesa', 'Trocar de plano']],
  [
    'an expense with a receipt, opened outside its plan',
    Despesa.fromJson({ ...despesa, idOffline: null }),
    com(almoco),
    'plano',
    ['Prestar contas', 'Editar despesa', 'Trocar de plano', 'Plano', 'Comprovante'],
  ],
  [
    'an expense that waits for its approval',
    almoco.copyWith({ status: 'Autorizacao' }),
    com(almoco.copyWith({ status: 'Autorizacao' })),
    undefined,
    ['Prestar contas novamente'],
  ],
  [
    'an expense in a closed plan',
    almoco,
    com(almoco).copyWith({ status: 'Fechado' }),
    undefined,
    ['Editar despesa', 'Trocar de plano'],
  ],
  [
    'an expense that was created offline',
    offline,
    com(almoco),
    'plano',
    ['Editar despesa', 'Trocar de plano', 'Plano', 'Completar despesa'],
  ],
  ['a planned item', adiantamento, com(adiantamento), undefined, ['Solicitar autorização']],
  ['a flight', voo, com(voo), 'servico', ['Solicitar autorização', 'Viagem']],
])('%s has buttons for what people can do', async (_, item, plano, atalho, botoes) => {
  renderComSobreposicoes(null, escopo);
  abrirItemPlanoModal({ item, plano, atalho });
  await screen.findByRole('heading', { name: item.nome });
  // Leave out the cross that closes the sheet: it has a name, but no text.
  const textos = () =>
    screen.getAllByRole('button').flatMap((botao) => (botao.ariaLabel ? [] : [botao.textContent]));
  await waitFor(() => expect(textos()).toEqual(botoes));
});

const ANTES_DAS_CONTAS = /precisam de autorização antes/;
const OUTROS_ESPERAM = /já esperam autorização/;
const taxi = almoco.copyWith({ id: 77, nome: 'Táxi', status: 'Autorizacao' });
const carro = adiantamento.copyWith({ id: 78, nome: 'Carro', status: 'Autorizacao' });
test.each<[string, ItemDePlano, Plano, RegExp]>([
  ['a new expense goes', almoco, com(almoco), /Enviar as despesas/],
  ['an expense comes after planned items', almoco, com(almoco, adiantamento), ANTES_DAS_CONTAS],
  ['an expense comes after those that wait', almoco, com(almoco, taxi), OUTROS_ESPERAM],
  ['an expense comes after planned items that wait', almoco, com(almoco, carro), OUTROS_ESPERAM],
  ['a planned item comes after those that wait', adiantamento, com(adiantamento, carro), OUTROS_ESPERAM],
])('people who press the button under an item read what will be sent: %s', async (_, item, plano, texto) => {
  planoGuardado = plano.copyWith({ politicas: [] });
  renderComSobreposicoes(<AcoesDoItemDoPlano idPlano={plano.id} item={item} />, escopo);
  fireEvent.click(await screen.findByRole('button'));
  await screen.findByText(texto);
});

test('if somebody decides on an expense while people look at it, they see that', async () => {
  renderComSobreposicoes(null, escopo);
  abrirItemPlanoModal({ item: almoco, plano: com(almoco) });
  await screen.findByRole('button', { name: 'Editar despesa' });
  planosAtualizados.emitir({ itens: [com(almoco.copyWith({ status: 'Autorizado' }))] });
  await screen.findByText('Autorizado');
  expect(screen.queryByRole('button', { name: 'Editar despesa' })).toBeNull();
});
