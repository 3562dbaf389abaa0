import type { Ler } from '#/base/Escopo';
import { iguais } from '#/base/igualdade';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { CampoExtraRepository } from '#/features/planos/dados/CampoExtraRepository';
import { JustificativasRepository } from '#/features/planos/dados/JustificativasRepository';
import { PlanoAcoesRepository } from '#/features/planos/dados/PlanoAcoesRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PlanoBloc, type UsuarioDoPlano } from './PlanoBloc';

/** Makes a bloc for one plan, such as for a card with buttons. */
export const criarPlanoBloc = (ler: Ler, usuario?: UsuarioDoPlano): PlanoBloc =>
  new PlanoBloc(
    {
      planos: ler(PlanoRepository),
      acoes: ler(PlanoAcoesRepository),
      justificativas: ler(JustificativasRepository),
      camposExtras: ler(CampoExtraRepository),
      conexao: ler(ConnectivityService),
      auxiliar: ler(AuxiliarDeSincronizacao),
      novidades: ler(Novidades),
    },
    usuario,
  );

export const criarPlanoBlocDaTela = (ler: Ler): PlanoBloc => {
  const usuario = ler(UsuarioBloc);
  return criarPlanoBloc(ler, {
    atualizar: () => usuario.enviar({ caso: 'IdUsuarioPublicadoEvent' }),
    // The user is fetched again in each synchronisation. Only fetch the plan if that has changed the user.
    ouvir: (aoMudar) =>
      usuario.ouvir((novo, anterior) => {
        if (!iguais(novo.usuario, anterior.usuario)) aoMudar();
      }),
  });
};
