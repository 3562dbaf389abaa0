import { useDoEscopo } from '#/base/react';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { permissoes } from '#/platform/permissoes';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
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
      await opcoes.atualizarOpcoesMostrarDialogo({
        deveMostrarExplicacaoPermissaoLocalizacaoTracking: mostrarDeNovo,
      });
    }
    if (await permissoes.solicitarPermissao('localizacao')) return true;
    return (await exibirDialogoPermissao(['localizacao'])) === true;
  }
  return async () => {
    if (estaEmAndamento(tracking.state) || (await podeLocalizar())) await mostrarTrajetoEmAndamento();
  };
}
