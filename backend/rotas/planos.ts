import { esperaConferenciaDe, type Plano, participa, podeVer } from '../dados/plano';
import { planos as todos } from '../dados/planos';
import { contem } from '../nucleo/contem';
import type { Dados } from '../nucleo/dados';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado, semPermissao } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

/** What a list of plans may be asked for, by the key in its query. */
const FILTROS: Readonly<Record<string, (plano: Plano, valor: string, r: Requisicao) => boolean>> = {
  idSolicitanteOuFavorecido: (plano, id) => participa(plano, Number(id)),
  NumeroPlano: ({ id }, numero) => id === Number(numero),
  descricao: ({ nome }, texto) => contem(nome, texto),
  identificadores: ({ id }, ids) => ids.split(',').includes(String(id)),
  idConferente: (plano, id) => esperaConferenciaDe(plano, Number(id)),
  idPagador: ({ idPagador, pagamentos, devolucoes }, id, r) => {
    const tem = (acertos: readonly { status: string }[], chave: string) => {
      const status = r.query(chave)?.split(',');
      return acertos.some((acerto) => status?.includes(acerto.status));
    };
    return (
      idPagador === Number(id) && (tem(pagamentos, 'statusPagamento') || tem(devolucoes, 'statusDevolucao'))
    );
  },
};

/** The plan in the path, for those who may see it. */
export function planoPedido(dados: Dados, r: Requisicao, nome = 'id'): Plano {
  const plano = dados.ler(todos).get(r.id(nome));
  if (!plano) throw naoEncontrado();
  if (!podeVer(plano, r.usuario)) throw semPermissao();
  return plano;
}

export const planos: Recurso = ({ rotas, dados }) => {
  // Made at once: pictures of receipts may be asked for before any plan.
  dados.ler(todos);

  rotas.get('/api/core.1/expense/planos', ['Plano'], (r) => {
    const { usuario } = r;
    const filtros = Object.entries(FILTROS).flatMap(([chave, serve]) => {
      const valor = r.query(chave);
      return valor === undefined ? [] : [(plano: Plano) => serve(plano, valor, r)];
    });
    const achados = [...dados.ler(todos).values()].filter(
      (plano) => podeVer(plano, usuario) && filtros.every((serve) => serve(plano)),
    );
    const porNumero = r.query('ordenacao') === 'Plano';
    achados.sort((a, b) => (!porNumero && b.dataInicio.comparar(a.dataInicio)) || b.id - a.id);
    return r.pagina(achados);
  });

  rotas.get('/api/core.1/expense/planos/:id', 'Plano', (r) => planoPedido(dados, r));
};
