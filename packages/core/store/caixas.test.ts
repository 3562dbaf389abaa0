/*
 * Pins down what is already on people's devices: the names of the boxes, the rules for deleting
 * and encrypting them, and the keys of their records. The expected names stand in texts that
 * `nomes` splits, and are compared with the classes of `caixas` and with the lists made for
 * logout, key loss and sending. Most comparisons use `arrayContaining`, so a new box passes
 * without being listed here, while a renamed or missing one fails.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Aeroporto, DicasDoTempo, Evento } from '#/models/assistencia';
import { Comprovante, Despesa } from '#/models/despesas';
import { DisponibilidadeDeTrecho } from '#/models/disponibilidade';
import { despesa } from '#/models/exemplos';
import { SingleSignOn } from '#/models/licenciado';
import { armazemEmMemoria } from './armazemEmMemoria';
import * as caixas from './caixas';
import { boxesWipedOnKeyLoss, boxesWipedOnLogout, caixasDeSaida } from './listasDeCaixas';

/**
 * The names of files on people's devices, which must never change, even if they are misspelt. These
 * boxes stay after a logout.
 */
const DO_APARELHO = `
  versao licenciados idiomaPadrao mensagensInternacionalizacao empresas moedas tipoPlano
  notasDeSaida ultimosNumeros donoDosDados
`;
/** In these boxes, each record stays or is deleted with its owner's data. */
const DE_SAIDA = 'despesas despesaComprovante despesasPorDistanciaRodada pontosDoTrajeto';
/**
 * A logout must wipe each of these. A name moved from here to another group changes what the next
 * user of the device finds.
 */
const DA_PESSOA = `
  token pin app_state usuario firebaseToken opcoesMostrarDialogoNovamente messagensRemotasBackgroud sync_data
  singlesignon logotipo imagens autorizadoresDelegados instituicoesBancarias nacionalidades enderecos planos
  autorizacoes planosConferencia planosPendentesParaPagamento campoExtra tipoDeItemDePlano justificativas
  justificativasDigitadas
  tipoDeItemDePlanoPadraoParaComprovanteStore pedidos pedidosPendentesParaAutorizacao tabelaDeEventos
  aeroportos calculoDeTrajeto checkInIniciado climaPrevisao climaDicas corridasDeTaxi aeroportosDisponibilidade
  trechosDisponibilidade conversas covnersasParticipantes rankingItem categoriaInternacionalizacao
  rascunhos configuracaoDeDespesaPorDistanciaRodada
`;
/** What others could learn about a person from these boxes is encrypted. */
const CIFRADAS = `
  token pin app_state usuario messagensRemotasBackgroud sync_data autorizadoresDelegados enderecos planos autorizacoes
  planosConferencia planosPendentesParaPagamento pedidos pedidosPendentesParaAutorizacao tabelaDeEventos
  calculoDeTrajeto corridasDeTaxi conversas covnersasParticipantes rankingItem
`;
/**
 * The texts start and end with a line break or may do so; without `trim`, the split would give
 * empty names at the ends.
 */
const nomes = (texto: string) => texto.trim().split(/\s+/);

test('no box ever changes its name; a logout leaves only those of the device', () => {
  // `boxName` is read from the classes themselves, so no store has to be made.
  const todas = Object.values(caixas).map(({ boxName }) => boxName);
  expect(todas).toEqual(expect.arrayContaining([DO_APARELHO, DE_SAIDA, DA_PESSOA].flatMap(nomes)));
  // The two texts can be joined without a separator only because the first ends with a line break;
  // otherwise its last name and `despesas` would become one.
  const ficam = nomes(DO_APARELHO + DE_SAIDA);
  expect(boxesWipedOnLogout.filter((nome) => ficam.includes(nome))).toEqual([]);
  expect(boxesWipedOnLogout).toEqual(expect.arrayContaining(nomes(DA_PESSOA)));
  expect(caixasDeSaida.map(({ boxName }) => boxName)).toEqual(expect.arrayContaining(nomes(DE_SAIDA)));
});

test('private data are encrypted, but nothing that waits to be sent: a lost key must not cost it', () => {
  expect(boxesWipedOnKeyLoss).toEqual(expect.arrayContaining(nomes(CIFRADAS)));
  // The two extra names belong to the device's boxes and not to `DE_SAIDA`, but a lost key must
  // spare them too.
  for (const nome of [...nomes(DE_SAIDA), 'notasDeSaida', 'ultimosNumeros'])
    expect(boxesWipedOnKeyLoss).not.toContain(nome);
});

test('records have the keys that earlier versions gave them', () => {
  const armazem = armazemEmMemoria();
  // The example has its receipt nested inside; they are separated because each is parsed by its
  // own class and stored in its own box.
  const { comprovante, ...semComprovante } = despesa;
  const recibo = Comprovante.fromJson(comprovante);
  const gasto = Despesa.fromJson(semComprovante);
  const data = DataHora.de(2024, 5, 31, 9, 10);
  const sso = { id: 3, nome: 'Conta', url: '', issuer: '', samlRequest: '', idLicenciado: 121 };
  const dicas = { cidadeOrigem: 'São Paulo', cidadeDestino: 'Recife', dataDoVoo: data, dicas: [] };
  // The pairs with 0 show that zero counts as an offline id: the receipt gets 0 instead of 812 and
  // the expense 0 instead of 501. A check for truthiness would fall back to the other id and move
  // records to new keys. An airport without data has the empty text as its key, which differs from
  // undefined: that would let the box number it.
  expect([
    new caixas.ComprovanteStore(armazem).keyOf(recibo),
    new caixas.ComprovanteStore(armazem).keyOf(recibo.copyWith({ idDespesaOffline: 0 })),
    new caixas.DespesaOfflineStore(armazem).keyOf(gasto.copyWith({ idOffline: undefined })),
    new caixas.DespesaOfflineStore(armazem).keyOf(gasto.copyWith({ idOffline: 0 })),
    new caixas.SingleSignOnStore(armazem).keyOf(new SingleSignOn(sso)),
    new caixas.EventoStore(armazem).keyOf(
      new Evento({ id: 4, idPai: 2, tipoEvento: 'EventoDeReserva', data }),
    ),
    new caixas.AeroportoStore(armazem).keyOf(new Aeroporto({})),
    new caixas.DicasDoTempoStore(armazem).keyOf(new DicasDoTempo(dicas)),
  ]).toEqual([
    812,
    0,
    501,
    0,
    'id: 3 - licenciado: 121',
    'TipoEvento.EventoDeReserva4',
    '',
    'São Paulo, Recife, 2024-05-31 09:10:00.000',
  ]);
});

test('two different answers of the flight search have different keys, and equal ones the same', () => {
  const store = new caixas.DisponibilidadeDeTrechoStore(armazemEmMemoria());
  const trecho = new DisponibilidadeDeTrecho({
    dataDaConsulta: DataHora.de(2024, 5, 31),
    roundTrip: false,
    menorTarifa: 410.5,
    maiorTarifa: 1234.56,
    viagens: [],
  });
  // Going through a map makes a different object with equal values, so the key must come from the
  // content and not from the object's identity.
  expect(store.keyOf(DisponibilidadeDeTrecho.fromMap(trecho.toMap()))).toBe(store.keyOf(trecho));
  // Only the highest fare changes, from 1234.56 to 1300, and that alone must give another key, or
  // one answer would replace the other.
  expect(store.keyOf(trecho.copyWith({ maiorTarifa: 1300 }))).not.toBe(store.keyOf(trecho));
});
