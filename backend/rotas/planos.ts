/*
 * Lists, creates, changes and deletes expense plans, and links travel orders and taxi rides to
 * them. Requests for a single plan pass through planoPedido, which asks whether the user may see
 * it, and most changes also through planoParaMudar, which asks for more. Plans live in a map by id
 * and are changed in place. An order or a ride carries the id of its plan, so linking and deletion
 * must keep both sides in step.
 */
import { corridas } from '../dados/corridas';
import { empresas } from '../dados/empresas';
import { pedidos } from '../dados/pedidos';
import { type Pessoa, pessoas } from '../dados/pessoas';
import {
  criarPlano,
  esperaConferenciaDe,
  estaBloqueada,
  type Plano,
  participa,
  podeVer,
  registrarNoHistorico,
  vincular,
  vincularPedido,
} from '../dados/plano';
import { planos as todos } from '../dados/planos';
import { tiposDePlano } from '../dados/tiposDePlano';
import { comId } from '../nucleo/comId';
import { contem } from '../nucleo/contem';
import type { Dados } from '../nucleo/dados';
import type { Requisicao } from '../nucleo/Requisicao';
import {
  contasJaPrestadas,
  naoEncontrado,
  outraEmpresa,
  planoFechado,
  semPermissao,
  servicoJaExistente,
} from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

/** The filters for lists of plans, by the parameters of the query. */
const FILTROS: Readonly<Record<string, (plano: Plano, valor: string, r: Requisicao) => boolean>> = {
  idSolicitanteOuFavorecido: (plano, id) => participa(plano, Number(id)),
  NumeroPlano: ({ id }, numero) => id === Number(numero),
  descricao: ({ nome }, texto) => contem(nome, texto),
  // Ids are compared as text and each plan is tested once, so an id given twice does not repeat
  // the plan.
  identificadores: ({ id }, ids) => ids.split(',').includes(String(id)),
  idConferente: (plano, id) => esperaConferenciaDe(plano, Number(id)),
  idPagador: ({ idPagador, pagamentos, devolucoes }, id, r) => {
    const tem = (acertos: readonly { status: string }[], chave: string) => {
      // Without its parameter a list never matches, so idPagador alone finds nothing. With
      // statusPagamento=Pendente,Agendado, one payment in either status is enough.
      const status = r.query(chave)?.split(',');
      return acertos.some((acerto) => status?.includes(acerto.status));
    };
    return (
      idPagador === Number(id) && (tem(pagamentos, 'statusPagamento') || tem(devolucoes, 'statusDevolucao'))
    );
  },
};

/** The plan in the path. Refuses people who may not see it. */
export function planoPedido(dados: Dados, r: Requisicao, nome = 'id'): Plano {
  // A plan that does not exist gives 404, and one that is hidden from the user gives a refusal.
  const plano = dados.ler(todos).get(r.id(nome));
  if (!plano) throw naoEncontrado();
  if (!podeVer(plano, r.usuario)) throw semPermissao();
  return plano;
}

/**
 * The plan in the path. Refuses people who may not change it: allowed are its own people, and
 * those who control all plans.
 */
export function planoParaMudar(dados: Dados, r: Requisicao): Plano {
  const plano = planoPedido(dados, r);
  if (!participa(plano, r.usuario.id) && !tem(r.usuario, 'controlaPlano')) throw semPermissao();
  return plano;
}

/**
 * One group with the power is enough, and a person without groups has none. The filter idPagador
 * has a local function of the same name, which hides this one there.
 */
const tem = ({ grupos }: Pessoa, poder: 'controlaPlano' | 'desbloqueiaPoliticas'): boolean =>
  grupos?.some((grupo) => grupo[poder]) ?? false;

export const planos: Recurso = ({ rotas, dados }) => {
  // Make the plans now, since that also makes their receipts, which may be asked for first.
  dados.ler(todos);

  rotas.get('/api/core.1/expense/planos', ['Plano'], (r) => {
    const { usuario } = r;
    // Each parameter that is present becomes one test, and absent ones add none. With no
    // parameters, every() on the empty list is true and all visible plans remain.
    const filtros = Object.entries(FILTROS).flatMap(([chave, serve]) => {
      const valor = r.query(chave);
      return valor === undefined ? [] : [(plano: Plano) => serve(plano, valor, r)];
    });
    // The values are copied into a new array, so sorting does not disturb the stored map.
    const achados = [...dados.ler(todos).values()].filter(
      (plano) => podeVer(plano, usuario) && filtros.every((serve) => serve(plano)),
    );
    const porNumero = r.query('ordenacao') === 'Plano';
    // By number, the first part is false and the ids decide, as in 233, 206, 131. Otherwise the
    // later start comes first, and equal starts fall through to the higher id, which keeps the
    // pages stable.
    achados.sort((a, b) => (!porNumero && b.dataInicio.comparar(a.dataInicio)) || b.id - a.id);
    return r.pagina(achados);
  });

  rotas.get('/api/core.1/expense/planos/:id', 'Plano', (r) => planoPedido(dados, r));

  rotas.post('/api/core.1/expense/planos', 'Plano', (r) => {
    const { usuario } = r;
    if (!usuario.criaPlano && !usuario.expense?.financeiro) throw semPermissao();
    const corpo = r.corpo({
      nome: 't',
      moeda: 't',
      dataInicio: 'dt',
      dataFim: 'dt',
      favorecido: { id: 'i' },
      solicitante: { id: 'i' },
      empresa: { id: 'i' },
      tipo: { id: 'i' },
    });
    // The people named in the body are looked up within the user's licence, so an id from another
    // licence finds nobody.
    const colegas = dados.ler(pessoas).filter(({ idLicenciado }) => idLicenciado === usuario.idLicenciado);
    // The body is spread first, so that the full records found by id replace its bare { id }
    // objects.
    const plano = criarPlano({
      ...corpo,
      id: dados.novoId(),
      favorecido: comId(colegas, corpo.favorecido.id),
      solicitante: comId(colegas, corpo.solicitante.id),
      empresa: comId(dados.ler(empresas), corpo.empresa.id),
      tipo: comId(dados.ler(tiposDePlano), corpo.tipo.id),
      dataCriacao: dados.agora,
    });
    registrarNoHistorico(plano, 'Plano criado', dados.agora, usuario);
    // The plan is stored last, when all lookups have succeeded.
    dados.ler(todos).set(plano.id, plano);
    return plano;
  });

  rotas.post('/api/core.1/expense/planos/:id/status', (r) => {
    const plano = planoParaMudar(dados, r);
    const { status } = r.corpo({ status: 't' });
    // Whatever is not Fechado opens the plan, so no other status can get in here.
    plano.status = status === 'Fechado' ? 'Fechado' : 'Aberto';
    const operacao = plano.status === 'Fechado' ? 'Plano fechado' : 'Plano reaberto';
    registrarNoHistorico(plano, operacao, dados.agora, r.usuario);
  });

  rotas.delete('/api/core.1/expense/planos/:id', (r) => {
    const plano = planoParaMudar(dados, r);
    // Being allowed to change a plan is not enough to delete it.
    if (!r.usuario.excluiPlano) throw semPermissao();
    dados.ler(todos).delete(plano.id);
    // Without this, the services of the deleted plan would still count as linked, and no other
    // plan could take them.
    for (const servico of [...dados.ler(pedidos), ...dados.ler(corridas)]) {
      if (servico.idPlano === plano.id) servico.idPlano = undefined;
    }
  });

  rotas.post('/api/core.1/expense/planos/:id/politicas/:idPolitica/Justificativa', 'PoliticaDoPlano', (r) => {
    const plano = planoPedido(dados, r);
    const politica = comId(plano.politicas, r.id('idPolitica'));
    const { Descricao } = r.corpo({ Descricao: 't' });
    // The word NaoInformada stands for no text. It withdraws the justification of a free policy,
    // but for a blocked one it is the request to unlock it, which needs a special power.
    if (Descricao !== 'NaoInformada') politica.justificativa = Descricao;
    else if (!estaBloqueada(politica)) politica.justificativa = undefined;
    else if (tem(r.usuario, 'desbloqueiaPoliticas')) politica.desbloqueadoPor = r.usuario;
    else throw semPermissao();
    return politica;
  });

  // The plans that can still take this travel service.
  rotas.get('/api/core.1/expense/planos/:id/vinculares', ['Plano'], (r) => {
    const pedido = dados.ler(pedidos).find(({ id }) => id === Number(r.query('idServico')));
    // If idServico matches no order, the user's own company decides, as it does for rides when
    // they are linked.
    const idEmpresa = pedido?.empresa?.id ?? r.usuario.empresa.id;
    // The id in this path belongs to a person, who must take part in the plan. The other
    // conditions mirror those of exigir below, so that the list offers plans which will accept the
    // service.
    const livres = [...dados.ler(todos).values()].filter(
      (plano) =>
        podeVer(plano, r.usuario) &&
        participa(plano, r.id()) &&
        plano.status === 'Aberto' &&
        plano.empresa.id === idEmpresa &&
        !plano.dataPrestacaoDeContas,
    );
    return r.pagina(livres.sort((a, b) => b.dataInicio.comparar(a.dataInicio)));
  });

  rotas.post('/api/core.1/expense/planos/:id/servicos', 'ServicoDoPlano', (r) => {
    const plano = planoParaMudar(dados, r);
    const { viagem, taxi } = r.corpo({ tipo: 't', 'viagem?': { id: 'i' }, 'taxi?': { id: 'i' } });
    // Runs before anything is changed. The order decides which message people get: a service that
    // is already linked is reported as such even if the plan is closed.
    const exigir = (idPlano: number | undefined, idEmpresa: number | undefined) => {
      if (plano.empresa.id !== idEmpresa) throw outraEmpresa();
      if (idPlano !== undefined) throw servicoJaExistente();
      if (plano.status !== 'Aberto') throw planoFechado();
      if (plano.dataPrestacaoDeContas) throw contasJaPrestadas();
    };
    if (viagem) {
      const pedido = comId(dados.ler(pedidos), viagem.id);
      exigir(pedido.idPlano, pedido.empresa?.id);
      return vincularPedido(dados, plano, pedido, dados.novoId());
    }
    const corrida = comId(dados.ler(corridas), taxi?.id ?? 0);
    // The ride is judged by the company of the user who links it.
    exigir(corrida.idPlano, r.usuario.empresa.id);
    corrida.idPlano = plano.id;
    const { id, provedor, inicio, fim, tarifa: total } = corrida;
    // The service keeps the id of the ride, 740 for example, while the planned item made from it
    // gets a new one.
    return vincular(
      dados,
      plano,
      { id, tipo: 'Taxi', dataPedido: inicio.data },
      { id: dados.novoId(), nome: `Corrida ${provedor}`, data: inicio.data, dataFim: fim.data, total },
    );
  });
};
