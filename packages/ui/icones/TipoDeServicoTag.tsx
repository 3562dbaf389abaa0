import { usePaleta } from '#/ui/paleta';
import { IconeTipoItem } from './IconeTipoItem';

const CORES = new Map<string, 'verde' | 'laranja' | 'azul'>(
  Object.entries({
    Aereo: 'verde',
    Hotel: 'laranja',
    Carro: 'verde',
    Rodoviario: 'verde',
    Taxi: 'verde',
    Seguro: 'azul',
    'Item de Planejamento': 'azul',
  }),
);

interface TipoDeServicoTagProps {
  readonly tipoDeServico: string;
  readonly corDoFundo: string;
  readonly tamanho?: number | undefined;
}

/** The round badge that shows what an entry is: a flight, a hotel, a plan, an expense … */
export function TipoDeServicoTag({ tipoDeServico, ...disco }: TipoDeServicoTagProps) {
  const { material } = usePaleta();
  return (
    <IconeTipoItem
      {...disco}
      tipo={tipoDeServico === 'PD' ? 'Plano' : tipoDeServico}
      cor={material[CORES.get(tipoDeServico) ?? 'laranja']}
      girado={tipoDeServico === 'Aereo'}
    />
  );
}
