/*
 * Leads people to the sheet for a drive. If one is running, the sheet opens at once and nothing is
 * asked. Otherwise the explanation comes first, if it is still wanted, then the request for the
 * exact position, and after a refusal the reason; the sheet then stays closed.
 */
import { useDoEscopo } from '#/base/react';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { permissoes } from '#/platform/permissoes';
import { explicarFaltaDeLocalizacao } from './explicarFaltaDeLocalizacao';
import { explicarPermissaoDeLocalizacao } from './explicarPermissaoDeLocalizacao';
import { mostrarTrajetoEmAndamento } from './mostrarTrajetoEmAndamento';
import { estaEmAndamento, TrackingBloc } from './TrackingBloc';

/** Gives a function that opens the present drive, or a new one. For a new one it first asks for the permission. */
export function useRegistrarTrajeto(): () => Promise<void> {
  const tracking = useDoEscopo(TrackingBloc);
  const opcoes = useDoEscopo(OpcoesMostrarDialogoNovamenteRepository);

  async function podeLocalizar(): Promise<boolean> {
    if ((await opcoes.consultarOpcoesMostrarDialogo()).deveMostrarExplicacaoPermissaoLocalizacaoTracking) {
      const resposta = await explicarPermissaoDeLocalizacao();
      if (!resposta) return false;
      const { mostrarDeNovo } = resposta;
      // Stored before the permission is requested, so the choice holds even after a refusal.
      // Closing the explanation without an answer stores nothing.
      await opcoes.atualizarOpcoesMostrarDialogo({
        deveMostrarExplicacaoPermissaoLocalizacaoTracking: mostrarDeNovo,
      });
    }
    if (await permissoes.solicitarPermissao('localizacaoPrecisa')) return true;
    await explicarFaltaDeLocalizacao();
    return false;
  }
  return async () => {
    if (estaEmAndamento(tracking.state) || (await podeLocalizar())) await mostrarTrajetoEmAndamento();
  };
}
