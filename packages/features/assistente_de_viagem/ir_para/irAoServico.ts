import type { DataHora } from '#/base/DataHora';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { servicoNaoTerminou } from '#/features/viagens/dados/regrasDoPedido';
import { jaPartiu } from '#/features/viagens/voo/momentosDoVoo';
import type { Lugar } from '#/models/corridas';
import { ServicoAereo, ServicoDeHotel, type ServicoDoPedido } from '#/models/segmentos';

/** A place to which people may want to go now. */
export interface Ida {
  /** Says where it leads, such as "Ir ao aeroporto". */
  readonly titulo: string;
  readonly destino: Lugar;
}

/** Where people have to be for a service. Nothing if it is over, has left or has no place. */
export function irAoServico(servico: ServicoDoPedido | undefined, agora: DataHora): Ida | undefined {
  if (servico instanceof ServicoAereo) {
    if (servico.estaCancelado || jaPartiu(servico, agora)) return undefined;
    return { titulo: irAo('aeroporto'), destino: aeroportoDoVoo(servico) };
  }
  if (servico instanceof ServicoDeHotel && servico.endereco && servicoNaoTerminou(servico, agora)) {
    return { titulo: irAo('hotel'), destino: { endereco: servico.endereco } };
  }
  return undefined;
}

/** The place at the end of the calculated way: the airport before a flight, home after one. */
export function irPeloTrajeto(voo: ServicoAereo, agora: DataHora): Ida | undefined {
  const { segmentoViagemIda, destino } = voo.calculoDeTrajeto ?? {};
  if (segmentoViagemIda !== false || !destino) return irAoServico(voo, agora);
  const { latitude, longitude } = destino.coordenadas;
  return {
    titulo: translate('ir_para_casa'),
    destino: { endereco: destino.enderecoCompleto, ponto: { latitude, longitude } },
  };
}

const irAo = (lugar: 'aeroporto' | 'hotel'): string =>
  preencherParametros(translate('ir_ao'), [translate(lugar).toLowerCase()]);

function aeroportoDoVoo({ aeroporto, codOrigem, origem }: ServicoAereo): Lugar {
  const { enderecoCompleto, latitude, longitude } = aeroporto ?? {};
  return {
    endereco: enderecoCompleto || `Aeroporto ${codOrigem}, ${origem}`,
    ponto: latitude === undefined || longitude === undefined ? undefined : { latitude, longitude },
  };
}
