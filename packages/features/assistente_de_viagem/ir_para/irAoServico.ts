import { DataHora } from '#/base/DataHora';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { Lugar } from '#/models/corridas';
import { ServicoAereo, ServicoDeHotel, type ServicoDoPedido } from '#/models/segmentos';

interface IrAoServico {
  /** "Ir ao aeroporto" */
  readonly titulo: string;
  readonly destino: Lugar;
}

/** Where people have to be for a part of their trip; nothing once that is over, or where it has no place of its own. */
export function irAoServico(servico: ServicoDoPedido | undefined): IrAoServico | undefined {
  if (!servico || (servico.dataFim ?? servico.dataInicio).comparar(DataHora.agora()) < 0) return undefined;
  if (servico instanceof ServicoAereo) return { titulo: irAo('aeroporto'), destino: aeroportoDoVoo(servico) };
  if (servico instanceof ServicoDeHotel && servico.endereco) {
    return { titulo: irAo('hotel'), destino: { endereco: servico.endereco } };
  }
  return undefined;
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
