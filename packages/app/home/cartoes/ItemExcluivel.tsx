import type { ReactNode } from 'react';
import { useHomeEventos } from '#/app/home/contexto';
import { useParteDoEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { Evento } from '#/models/assistencia';
import { ExcluirAoDeslizar } from '#/ui/cartoes/ExcluirAoDeslizar';

interface ItemExcluivelProps {
  readonly evento: Evento;
  /** What it is called. */
  readonly nome: string;
  readonly rotulo?: 'excluir_despesa' | 'excluir_comprovante';
  /** For what asks before it goes. */
  readonly aoExcluir?: () => void;
  readonly children: ReactNode;
}

/** A card of the home that people pull aside to delete what it shows. */
export function ItemExcluivel({
  evento,
  nome,
  rotulo = 'excluir_despesa',
  aoExcluir,
  children,
}: ItemExcluivelProps) {
  const home = useHomeEventos();
  const excluindo = useParteDoEstado(home, ({ emExclusao }) =>
    emExclusao.some((outro) => outro.igualA(evento)),
  );
  return (
    <ExcluirAoDeslizar
      // The list gives the same place to one event after the other.
      key={evento.id}
      rotulo={translate(rotulo)}
      nome={nome}
      perguntar={!aoExcluir}
      excluindo={excluindo}
      aoExcluir={aoExcluir ?? (() => home.enviar({ caso: 'ExcluirDaLinhaDoTempoEvent', evento }))}
    >
      {children}
    </ExcluirAoDeslizar>
  );
}
