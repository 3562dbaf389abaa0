import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { useBloc, useDoEscopo, useEmCurso } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc, type UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { primeiraParte, servicoNaoTerminou } from '#/features/viagens/dados/regrasDoPedido';
import { SINCRONIZACAO_DA_AGENDA, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { ServicoAereo } from '#/models/segmentos';
import { BotaoComIcone } from '#/ui/cartoes/BotaoComIcone';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';
import { podeCalcularTrajeto, textoDoHorarioDoTrajeto, usaTrajetoDeCasa } from './regrasDoTrajeto';
import { TrajetosDeCasaBloc } from './TrajetosDeCasaBloc';

interface TrajetoDoVooButtonProps {
  readonly pedido: Pedido;
  readonly voo: ServicoAereo;
}

/** The button under a flight's card that says when to leave home. If the app doesn't know the home, it asks for it. */
export function TrajetoDoVooButton({ pedido, voo }: TrajetoDoVooButtonProps) {
  const [pessoa] = useBloc(UsuarioBloc);
  const agora = useAgora('minuto');
  if (voo.estaCancelado || !usaTrajetoDeCasa(pessoa)) return null;
  const convidar = podeCalcularTrajeto(voo, agora) && !pessoa.usuario?.enderecoResidencia;
  const rotulo = convidar ? translate('calcule_o_tempo_de_trajeto') : textoDoHorarioDoTrajeto(voo);
  if (!rotulo) return temTrajetoDeCasa(pedido, voo, pessoa, agora) ? <LugarDoTrajeto key={voo.id} /> : null;
  return (
    <BotaoComIcone
      icone={convidar ? 'add-location-alt' : 'home'}
      rotulo={rotulo}
      descricao={`${rotulo}: ${nomeDoServico(voo)}`}
      aoTocar={() => void abrirRota('/detalhes_trajeto', { idPedido: pedido.id, idSegmento: voo.id })}
    />
  );
}

/**
 * Whether the app calculates the way from or to this flight by itself. That takes a while, and cards mustn't grow when
 * it comes.
 */
function temTrajetoDeCasa(
  { reservaEscolhida }: Pedido,
  voo: ServicoAereo,
  { usuario }: UsuarioState,
  agora: DataHora,
): boolean {
  const cidade = usuario?.enderecoResidencia?.cidade;
  const cidades = [voo.origem, voo.destino].map(primeiraParte);
  return Boolean(reservaEscolhida && servicoNaoTerminou(voo, agora) && cidade && cidades.includes(cidade));
}

/** The room for the way. If nothing has come once all is fetched, such as offline, it goes for good. */
function LugarDoTrajeto() {
  const agenda = useDoEscopo(TabelaDeEventosBloc);
  const buscando = useEmCurso(agenda, [...SINCRONIZACAO_DA_AGENDA, 'CompletarObjetosEvent']);
  const calculando = useEmCurso(useDoEscopo(TrajetosDeCasaBloc), ['SincronizarCalculosDeTrajetoEvent']);
  const [podeVir, definirPodeVir] = useState(true);
  if (podeVir && !buscando && !calculando) definirPodeVir(false);
  return podeVir && <View style={estilos.lugar} />;
}

const estilos = StyleSheet.create({
  /** As high as the button. */
  lugar: { minHeight: 44, borderTopWidth: 1, borderColor: AppPalette.preto12 },
});
