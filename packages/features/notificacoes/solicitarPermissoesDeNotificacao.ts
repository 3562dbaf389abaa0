import { translate } from '#/core/i18n/traducoes';
import type { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { permissoes } from '#/platform/permissoes';
import type { PermissaoTipo } from '#/platform/permissoes.tipos';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import { explicarPermissao } from '#/ui/permissoes/explicarPermissao';

const NECESSARIAS: readonly PermissaoTipo[] = ['notificacao', 'agendarLembrete'];

/** Asks for what notices and reminders need and don't have yet: first why, then the system itself. */
export async function solicitarPermissoesDeNotificacao(
  opcoes: OpcoesMostrarDialogoNovamenteRepository,
): Promise<void> {
  const faltam = await asQueFaltam();
  if (faltam.length === 0) return;
  if ((await opcoes.consultarOpcoesMostrarDialogo()).deveMostrarExplicacaoPermissaoNotificacaoELembretes) {
    const rotulo = translate('precisamos_da_permissao_de_notificacao_e_lembretes_modal');
    const resposta = await explicarPermissao({
      imagem: 'plano_servicos_vazio',
      rotulo,
      texto: `${rotulo} ${translate('para_alertas_e_lembretes')}`,
    });
    if (resposta) {
      await opcoes.atualizarOpcoesMostrarDialogo({
        deveMostrarExplicacaoPermissaoNotificacaoELembretes: resposta.mostrarDeNovo,
      });
    }
  }
  // The system asks one question at a time.
  for (const permissao of faltam) await permissoes.solicitarPermissao(permissao);
  const [recusada, ...outras] = await asQueFaltam();
  if (recusada) await exibirDialogoPermissao([recusada, ...outras]);
}

async function asQueFaltam(): Promise<readonly PermissaoTipo[]> {
  const faltam: PermissaoTipo[] = [];
  for (const permissao of NECESSARIAS) {
    const falta = !(await permissoes.concedida(permissao)) && (await permissoes.podeSerConcedida(permissao));
    if (falta) faltam.push(permissao);
  }
  return faltam;
}
