/*
 * Compares the type ids in the shared table with a fixed list of names. The position of a name in
 * `TIPOS` is its id, and '-' stands for an id without a record. The table is first completed with
 * the records of the boxes, then read id by id into a list of the same form, so that both can be
 * compared directly.
 */
import { expect, test } from 'vitest';
import * as caixas from './caixas';
import { Marca } from './TabelaDeTipos';
import { tabelaDeTiposArmazenaveis } from './tabelaDeTiposArmazenaveis';

/** The types in the order of their ids, which are stored in people's files. 2 and 13 aren't used. */
const TIPOS = `
  Sessao Licenciado - EstadoDoApp PaginaInfo Plano UsuarioExpense Despesa TipoDeItemDePlano ValorConvertido
  Pedido ItemDePlanejamento ServicoDoPlano - Reserva VersaoDoStorage ImagemDePerfilResumida
  AutorizacaoDoPlano Conversa MensagemDaConversa MensagemRemotaEmBackground PerfilTravel PerfilDeAcesso
  Permissao HistoricoDoPlano PapeisNoExpense Moeda Comprovante QTokenPin ParametroDoLicenciado Empresa
  EmpresaDoUsuario TipoDePlano TokenDePush ArquivoDeImagem Idioma MensagemInternacionalizada CorridaDeTaxi
  PontoDaCorrida PassageiroDaCorrida Evento ServicoDeCarro ServicoDeHotel ServicoAereo ServicoRodoviario
  SolicitanteDoPedido Passageiro ServicoDeSeguro Veiculo LojaDaLocadora Pagamento Devolucao ImagemEmCache
  Coordenada ImagemDePerfil Nacionalidade PontoGps DespesaPorDistanciaRodada PlanoPendenteParaPagamento
  LocalDeOrigem LocalDeDestino ConsultorDoPedido StatusDePolitica ViagemDoServico PoliticaDoPlano
  ReservaDaViagem PoliticaDaReserva Justificativa TipoItemPlanoResumo ResponsavelPeloDesbloqueio
  ConfiguracaoDeDespesaPorDistanciaRodada RotaSugerida OpcoesMostrarDialogoNovamente RateioCentroDeCusto
  CampoExtra ItemDeCampoExtra GrupoEmpresarial SingleSignOn RankingItem PosicaoNoRanking UsuarioDoRanking
  CondicaoDoTempo PrevisaoDoTempo CategoriasDoRanking NomeInternacionalizado CalculoDeTrajeto HorarioComFuso
  LocalDoTrajeto TextoEValor Aeroporto ContaBancaria AutorizadorDelegado Telefone InstituicaoBancaria
  Endereco EmpresaDoUsuarioLogado PerfilDeAcessoDoUsuarioLogado PermissaoDoUsuarioLogado GrupoDaEmpresa
  Usuario ParticipanteDaConversa GrupoDoUsuarioExpense GrupoDoUsuario ItemDePoliticaViolada
  LogotipoDoLicenciado PerfilDePolitica DicasDoTempo AutorizacaoDoPedido AeroportoDisponibilidade
  DisponibilidadeDeTrecho TarifaDisponivel ViagemDisponivel VooDisponivel PoliticaDoPerfil UltimoNumero NotaDeSaida
  DonoDosDados PontoDoTrajeto CheckInIniciado Rascunho
`;

test('no record ever changes its type id', () => {
  // The records of the boxes are registered before the lookups, so that their ids are compared,
  // too.
  for (const { registro } of Object.values(caixas)) tabelaDeTiposArmazenaveis.registrar(registro);
  const tipos = TIPOS.trim().split(/\s+/);
  // Looks up each mark from `Marca.registro` to 255, the highest that fits in a byte.
  // 'EstadoDoApp' is at position 3 of the list, so it must be found under `Marca.registro + 3`.
  // The name is that of the definition, not of the export.
  const registrados = Array.from(
    { length: 256 - Marca.registro },
    (_, tipo) => tabelaDeTiposArmazenaveis.comMarca(Marca.registro + tipo)?.classe.definicao.nome ?? '-',
  );
  // This fails if a listed record was renamed, moved to another id or removed, or if an unused id
  // was taken. The check after it finds records whose ids lie beyond the list.
  expect(registrados.slice(0, tipos.length)).toEqual(tipos);
  // Add a new record at the end of the list above, so that its id stays, too.
  expect(registrados.slice(tipos.length).filter((nome) => nome !== '-')).toEqual([]);
});
