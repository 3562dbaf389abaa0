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
  const aExplicar = await Promise.all(faltam.map(permissoes.querExplicacao));
  const { deveMostrarExplicacaoPermissaoNotificacaoELembretes } =
    await opcoes.consultarOpcoesMostrarDialogo();
  const explicar = deveMostrarExplicacaoPermissaoNotificacaoELembretes && aExplicar.includes(true);
  if (explicar) {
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
  // Alarms are a page in the system's settings, which never grows quiet: without its reason it would come at each start.
  const perguntas = faltam.filter((permissao) => explicar || permissao !== 'agendarLembrete');
  // The system asks one question at a time.
  for (const permissao of perguntas) await permissoes.solicitarPermissao(permissao);
  const [recusada, ...outras] = await asQueFaltam(perguntas);
  if (recusada) await exibirDialogoPermissao([recusada, ...outras]);
}

async function asQueFaltam(quais = NECESSARIAS): Promise<readonly PermissaoTipo[]> {
  const faltam: PermissaoTipo[] = [];
  for (const permissao of quais) {
    const falta = !(await permissoes.concedida(permissao)) && (await permissoes.podeSerConcedida(permissao));
    if (falta) faltam.push(permissao);
  }
  return faltam;
}
