import { umMomento } from '#/base/aosPoucos';
import type { Ler } from '#/base/Escopo';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { Carteiro } from '#/core/saida/Carteiro';
import type { UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { AutorizacoesBloc } from '#/features/autorizacoes/lista/AutorizacoesBloc';
import { AutorizacoesTravelBloc } from '#/features/autorizacoes/travel/AutorizacoesTravelBloc';
import { ConversasBloc } from '#/features/chat_ranking/conversas/ConversasBloc';
import { PlanosConferenciaBloc } from '#/features/conferencia_pagamentos/conferencia/PlanosConferenciaBloc';
import { PlanosPendentesParaPagamentoBloc } from '#/features/conferencia_pagamentos/pagamentos/PlanosPendentesParaPagamentoBloc';
import { recuperarCaptura } from '#/features/despesas/comprovantes/recuperarCaptura';
import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import { DespesaPorDistanciaRodadaBloc } from '#/features/despesas/quilometragem/DespesaPorDistanciaRodadaBloc';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { PlanosBloc } from '#/features/planos/lista/PlanosBloc';
import { TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import { LogotipoBloc } from '#/ui/logotipo/LogotipoBloc';
import { aprovaViagens, podeUsar, registraDespesas } from './home/casca/direitos';

/**
 * Fetches the agenda right after a login, and then what people may open next, as far as they may use it. Each
 * bloc shows its own failures.
 */
export async function sincronizarAposLogin(ler: Ler, { usuario }: UsuarioState): Promise<void> {
  if (!usuario) return;
  // The home's bar shows the logo. Its bloc reads it as soon as it is made.
  ler(LogotipoBloc);
  const agenda = ler(TabelaDeEventosBloc);
  agenda.enviar({ caso: 'CarregarTabelaDeEventosEvent', isConsultor: usuario.usuarioAgencia });
  // These parts stand around the agenda. If they came later, they would move its events.
  if (podeUsar(usuario, 'autorizacao')) ler(AutorizacoesBloc).enviar({ caso: 'AbrirListaEvent' });
  if (registraDespesas(usuario))
    ler(DespesaPorDistanciaRodadaBloc).enviar({ caso: 'RecarregarDespesasPorKm' });
  await carregou(agenda);
  await umMomento();
  // People may have logged out meanwhile.
  if (!agenda.fechado) sincronizarOResto(ler, usuario);
}

/** Resolves once the agenda shows what is stored. */
const carregou = (agenda: TabelaDeEventosBloc): Promise<void> =>
  new Promise((pronto) => {
    const olhar = () => {
      if (agenda.emCurso('CarregarTabelaDeEventosEvent')) return;
      parar();
      pronto();
    };
    const parar = agenda.ouvirExecucoes(olhar);
    olhar();
  });

function sincronizarOResto(ler: Ler, usuario: Usuario): void {
  if (!semPerfilAcesso(usuario)) {
    ler(PlanosBloc).enviar({ caso: 'CarregarPlanosEvent', idUsuario: usuario.id });
    ler(TipoDeItemDePlanoBloc).enviar({ caso: 'PesquisarEvent', texto: '' });
    void recuperarCaptura(ler(DespesaComprovanteRepository));
  }
  const sincronizar = { caso: 'SincronizarListaEvent' } as const;
  const autoriza = podeUsar(usuario, 'autorizacao');
  if (autoriza || podeUsar(usuario, 'conferencia')) ler(PlanosConferenciaBloc).enviar(sincronizar);
  if (autoriza || podeUsar(usuario, 'pagamentos')) {
    ler(PlanosPendentesParaPagamentoBloc).enviar(sincronizar);
  }
  if (aprovaViagens(usuario)) ler(AutorizacoesTravelBloc).enviar(sincronizar);
  ler(ConversasBloc).enviar(sincronizar);
  void ler(OpcoesMostrarDialogoNovamenteRepository).consultarOpcoesMostrarDialogo();
  ler(Carteiro).enviarEmSegundoPlano();
}
