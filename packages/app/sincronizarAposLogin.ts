import type { Ler } from '#/base/Escopo';
import { InternacionalizacaoBloc } from '#/core/i18n/InternacionalizacaoBloc';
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
import { aprovaViagens, podeUsar, registraDespesas } from './home/casca/direitos';

/**
 * Fetches what people may open next, as soon as they are in: who may see it, who fetches it. Nothing here
 * waits; each bloc goes its own way and deals with its own failures.
 */
export function sincronizarAposLogin(ler: Ler, { usuario }: UsuarioState): void {
  if (!usuario) return;
  if (!semPerfilAcesso(usuario)) {
    ler(PlanosBloc).enviar({ caso: 'CarregarPlanosEvent', idUsuario: usuario.id });
    ler(TipoDeItemDePlanoBloc).enviar({ caso: 'PesquisarEvent', texto: '' });
    void recuperarCaptura(ler(DespesaComprovanteRepository));
  }
  if (registraDespesas(usuario))
    ler(DespesaPorDistanciaRodadaBloc).enviar({ caso: 'RecarregarDespesasPorKm' });
  ler(TabelaDeEventosBloc).enviar({
    caso: 'CarregarTabelaDeEventosEvent',
    isConsultor: usuario.usuarioAgencia,
  });
  sincronizarListas(ler, usuario);
  ler(ConversasBloc).enviar({ caso: 'SincronizarListaEvent' });
  void ler(OpcoesMostrarDialogoNovamenteRepository).consultarOpcoesMostrarDialogo();
  ler(Carteiro).enviarEmSegundoPlano();
  ler(InternacionalizacaoBloc).enviar({ caso: 'AlterarIdiomaEvent', codigo: usuario.idioma });
}

/** What waits for this person, as far as they have to do with it. */
function sincronizarListas(ler: Ler, usuario: Usuario): void {
  const sincronizar = { caso: 'SincronizarListaEvent' } as const;
  const autoriza = podeUsar(usuario, 'autorizacao');
  // The agenda tells at once whether somebody waits.
  if (autoriza) ler(AutorizacoesBloc).enviar({ caso: 'AbrirListaEvent' });
  if (autoriza || podeUsar(usuario, 'conferencia')) ler(PlanosConferenciaBloc).enviar(sincronizar);
  if (autoriza || podeUsar(usuario, 'pagamentos')) {
    ler(PlanosPendentesParaPagamentoBloc).enviar(sincronizar);
  }
  if (aprovaViagens(usuario)) ler(AutorizacoesTravelBloc).enviar(sincronizar);
}
