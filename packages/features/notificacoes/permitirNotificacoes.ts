/*
 * Finds out which permissions are missing, explains them if the stored options still ask for that,
 * and then requests them. Whatever is refused goes to a last dialog. One helper does both the
 * check and the request, since each answers with a boolean for a permission.
 */
import { translate } from '#/core/i18n/traducoes';
import type { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { permissoes } from '#/platform/permissoes';
import type { Permissao } from '#/platform/permissoes.tipos';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import { explicarPermissao } from '#/ui/permissoes/explicarPermissao';

/**
 * The order here is also the order of the system's questions.
 */
const NECESSARIAS: readonly Permissao[] = ['notificacao', 'agendarLembrete'];

/** Asks for what notices and reminders need and don't have yet: first why, then the system itself. */
export async function permitirNotificacoes(opcoes: OpcoesMostrarDialogoNovamenteRepository): Promise<void> {
  const faltam = await asQueNao((permissao) => permissoes.concedida(permissao), NECESSARIAS);
  if (faltam.length === 0) return;
  if ((await opcoes.consultar()).deveMostrarExplicacaoPermissaoNotificacaoELembretes) {
    const rotulo = translate('precisamos_da_permissao_de_notificacao_e_lembretes_modal');
    const resposta = await explicarPermissao({
      imagem: 'plano_servicos_vazio',
      rotulo,
      texto: `${rotulo} ${translate('para_alertas_e_lembretes')}`,
    });
    // Without an answer the stored option stays as it is, and the system is asked all the same.
    if (resposta) {
      await opcoes.alterar({ deveMostrarExplicacaoPermissaoNotificacaoELembretes: resposta.mostrarDeNovo });
    }
  }
  // Taking the first one apart shows the type checker that the list for the dialog isn't empty.
  const [recusada, ...outras] = await asQueNao((permissao) => permissoes.solicitar(permissao), faltam);
  if (recusada) await exibirDialogoPermissao([recusada, ...outras]);
}

/** One after the other: the system asks one question at a time. */
async function asQueNao(
  permite: (permissao: Permissao) => Promise<boolean>,
  quais: readonly Permissao[],
): Promise<readonly Permissao[]> {
  const recusadas: Permissao[] = [];
  for (const permissao of quais) if (!(await permite(permissao))) recusadas.push(permissao);
  return recusadas;
}
