import type { DataHora } from '#/base/DataHora';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { Lugar } from '#/models/corridas';
import { ServicoAereo, ServicoDeHotel, type ServicoDoPedido } from '#/models/segmentos';

/** Somewhere that people may want to go to now. */
export interface Ida {
  /** "Ir ao aeroporto" */
  readonly titulo: string;
  readonly destino: Lugar;
}

/** Where people have to be for a part of their trip; nothing once that is over, or where it has no place of its own. */
export function irAoServico(servico: ServicoDoPedido | undefined, agora: DataHora): Ida | undefined {
  if (!servico || (servico.dataFim ?? servico.dataInicio).comparar(agora) < 0) return undefined;
  if (servico instanceof ServicoAereo) {
    if (servico.estaCancelado) return undefined;
    return { titulo: irAo('aeroporto'), destino: aeroportoDoVoo(servico) };
  }
  if (servico instanceof ServicoDeHotel && servico.endereco) {
    return { titulo: irAo('hotel'), destino: { endereco: servico.endereco } };
  }
  return undefined;
}

/** The way between home and an airport, in the direction that people take for this flight. */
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
