import { translate } from '#/core/i18n/traducoes';
import type { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { permissoes } from '#/platform/permissoes';
import type { PermissaoTipo } from '#/platform/permissoes.tipos';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import { explicarPermissao } from '#/ui/permissoes/explicarPermissao';

const NECESSARIAS: readonly PermissaoTipo[] = ['notificacao', 'agendarLembrete'];

/**
 * Asks for the permissions that notifications and reminders need, as long as people are logged in. If the system wants
 * it, the app explains them first. Gives whether people have allowed any.
 */
export async function solicitarPermissoesDeNotificacao(
  opcoes: OpcoesMostrarDialogoNovamenteRepository,
  temLogin: () => boolean,
): Promise<boolean> {
  const faltam = await asQueFaltam();
  const aExplicar = await Promise.all(faltam.map(permissoes.querExplicacao));
  const { deveMostrarExplicacaoPermissaoNotificacaoELembretes } =
    await opcoes.consultarOpcoesMostrarDialogo();
  const explicar =
    deveMostrarExplicacaoPermissaoNotificacaoELembretes && aExplicar.includes(true) && temLogin();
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
  // Only ask for alarms together with the explanation: the system opens its settings for that, and
  // would do so at each start.
  const perguntas = faltam.filter((permissao) => explicar || permissao !== 'agendarLembrete');
  // One at a time, since the system can't show two questions at once.
  for (const permissao of perguntas) if (temLogin()) await permissoes.solicitarPermissao(permissao);
  const [recusada, ...outras] = await asQueFaltam(perguntas);
  // People may still allow it in the settings that this offers.
  if (recusada && temLogin()) await exibirDialogoPermissao([recusada, ...outras]);
  return (await asQueFaltam(perguntas)).length < perguntas.length;
}

async function asQueFaltam(quais = NECESSARIAS): Promise<readonly PermissaoTipo[]> {
  const faltam: PermissaoTipo[] = [];
  for (const permissao of quais) {
    const falta = !(await permissoes.concedida(permissao)) && (await permissoes.podeSerConcedida(permissao));
    if (falta) faltam.push(permissao);
  }
  return faltam;
}
