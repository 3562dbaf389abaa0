import type { Ler } from '#/base/Escopo';
import { iguais } from '#/base/igualdade';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { CampoExtraRepository } from '#/features/planos/dados/CampoExtraRepository';
import { JustificativasRepository } from '#/features/planos/dados/JustificativasRepository';
import { PlanoAcoesRepository } from '#/features/planos/dados/PlanoAcoesRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { PlanoBloc, type UsuarioDoPlano } from './PlanoBloc';

/** For whoever needs to know one plan, such as a card with buttons for it. */
export const criarPlanoBloc = (ler: Ler, usuario?: UsuarioDoPlano): PlanoBloc =>
  new PlanoBloc(
    {
      planos: ler(PlanoRepository),
      acoes: ler(PlanoAcoesRepository),
      justificativas: ler(JustificativasRepository),
      camposExtras: ler(CampoExtraRepository),
      connectivity: ler(ConnectivityService),
      auxiliar: ler(AuxiliarDeSincronizacao),
    },
    usuario,
  );

export const criarPlanoBlocDaTela = (ler: Ler): PlanoBloc => {
  const usuario = ler(UsuarioBloc);
  const conexao = ler(ConnectivityService);
  return criarPlanoBloc(ler, {
    atualizar: () => usuario.enviar({ caso: 'IdUsuarioPublicadoEvent' }),
    ouvir(aoMudar) {
      const paradas = [
        // The answer to the above is mostly the same user again, which is no reason to fetch the plan once more.
        usuario.ouvir((novo, anterior) => {
          if (!iguais(novo.usuario, anterior.usuario)) aoMudar();
        }),
        // While people were away, others may have decided on it.
        cicloDeVida.ouvir(async (emSegundoPlano) => {
          if (!emSegundoPlano && (await conexao.isConnected())) aoMudar();
        }),
      ];
      return () => {
        for (const parar of paradas) parar();
      };
    },
  });
};
