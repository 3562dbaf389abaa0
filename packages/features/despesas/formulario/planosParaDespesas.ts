import { contemTexto } from '#/base/contemTexto';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { type Lugar, naRede } from '#/core/pesquisa/PesquisaBloc';
import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { Plano } from '#/models/planos';

/** A shorter text finds half of all plans: the device's are enough for that. */
const MENOR_BUSCA = 3;

/** Where people find the plans that take their expenses, the newest first. */
export function planosParaDespesas(
  planos: PlanoRepository,
  conexao: ConnectivityService,
  idUsuario: number,
): readonly Lugar<Plano>[] {
  // The device also has plans of others, for those who approve them.
  const aceita = (plano: Plano) =>
    [plano.favorecido.id, plano.solicitante.id].includes(idUsuario) &&
    plano.estaAberto &&
    !plano.dataPrestacaoDeContas &&
    plano.permiteAdicionarNovaDespesa;
  const queAceitam = (todos: readonly Plano[]) => todos.filter(aceita).sort((a, b) => b.id - a.id);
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
