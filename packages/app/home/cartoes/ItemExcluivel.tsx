import type { ReactNode } from 'react';
import { useHomeEventos } from '#/app/home/contexto';
import { useParteDoEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { Evento } from '#/models/assistencia';
import { ExcluirAoDeslizar } from '#/ui/cartoes/ExcluirAoDeslizar';

interface ItemExcluivelProps {
  readonly evento: Evento;
  /** The name of the event, for the question and for screen readers. */
  readonly nome: string;
  readonly rotulo?: 'excluir_despesa' | 'excluir_comprovante';
  /** Replaces the usual way to delete the event. It must ask people itself. */
  readonly aoExcluir?: () => void;
  readonly children: ReactNode;
}

/** A card in the agenda that people can delete by pulling it aside. */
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
      // The list reuses its rows for other events: the key closes the card then.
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
