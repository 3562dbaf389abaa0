/*
 * Declares the records for conversations, the ranking and the universal search as plain data,
 * which `registros.ts` merges into one table. A quoted record name such as `MensagemDaConversa`
 * refers to another entry of that table, and a question mark at the end of a key marks it as
 * optional.
 */
import type { Registros } from '../nucleo/formas';

/**
 * `satisfies` checks the notation without widening it, and `as const` keeps each letter a literal
 * type.
 */
export const conversas = {
  Conversa: {
    idConversa: 't',
    mensagens: ['MensagemDaConversa'],
    'tipoConversa?': 't',
    'destino?': 't',
    'quantidadeDeMensagensNaoLidas?': 'i',
  },
  MensagemDaConversa: {
    mensagem: 't',
    'id?': 'i',
    'idConversa?': 't',
    'tipoConversa?': 't',
    'remetente?': 't',
    'remetenteNome?': 't',
    'remetenteSobrenome?': 't',
    'tipoUsuario?': 'i',
    'data?': 'dt',
    'tempo?': 't',
    'idUsuario?': 'i',
  },
  RankingItem: {
    id: 'i',
    usuario: { id: 'i', nome: 't', licenciado: 'i', empresa: 'i', grupoEmpresa: 'i', 'idImagemPerfil?': 'i' },
    categorias: {
      '*': {
        valor: 'd',
        posicaoRankingLicenciado: 'i',
        posicaoRankingEmpresa: 'i',
        posicaoRankingComunidadeQuelvar: 'i',
      },
    },
  },
  ResultadoDaBuscaUniversal: {
    idRegistro: 'i',
    tipo: 't',
    tipoServico: 't',
    'descricao?': 't',
    'idPlano?': 'i',
    'idPedido?': 'i',
    'idDespesa?': 'i',
  },
} as const satisfies Registros;
