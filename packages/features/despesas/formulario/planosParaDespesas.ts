import { contemTexto } from '#/base/contemTexto';
import { DataHora } from '#/base/DataHora';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { type Lugar, naRede } from '#/core/pesquisa/PesquisaBloc';
import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { Plano } from '#/models/planos';

/** The back-end isn't asked for shorter texts, which would find half of all plans. */
const MENOR_BUSCA = 3;

/** Where to search for the plans that accept the user's expenses: first those of today, then the newest. */
export function planosParaDespesas(
  planos: PlanoRepository,
  conexao: ConnectivityService,
  idUsuario: number,
): readonly Lugar<Plano>[] {
  // The device also has plans of other people, which the user approves.
  const aceita = (plano: Plano) =>
    [plano.favorecido.id, plano.solicitante.id].includes(idUsuario) &&
    plano.estaAberto &&
    !plano.dataPrestacaoDeContas &&
    plano.permiteAdicionarNovaDespesa;
  const queAceitam = (todos: readonly Plano[]) => {
    const hoje = DataHora.agora().inicioDoDia;
    const ehDeHoje = ({ inicio, fim }: Plano) =>
      Number(inicio.inicioDoDia.comparar(hoje) <= 0 && fim.comparar(hoje) >= 0);
    return todos.filter(aceita).sort((a, b) => ehDeHoje(b) - ehDeHoje(a) || b.id - a.id);
  };
  const noAparelho = async (texto: string) =>
    queAceitam(await planos.consultarTodos()).filter(({ id, titulo }) =>
      contemTexto(`${id} ${titulo}`, texto),
    );
  let emDia = false;
  const noBackend = async (texto: string) => {
    if (texto.length >= MENOR_BUSCA) return queAceitam(await planos.pesquisarPlanos(texto, idUsuario));
    if (emDia) return undefined;
    await planos.sincronizar(idUsuario);
    emDia = true;
    return noAparelho(texto);
  };
  return [noAparelho, naRede(conexao, noBackend)];
}
