/*
 * Fills the step until the form's bloc has its expense, with a spinner or, after a failed load,
 * the reason and a way to repeat it. Repeating only sends an event; the next state of the bloc
 * decides what is drawn.
 */
import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { Etapa } from '#/ui/dialogos/Etapas';
import { FalhaAoCarregar } from '#/ui/listas/situacoes';
import { usePaleta } from '#/ui/paleta';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';

/** Shown while the expense loads that people want to change. */
export function InicioDaDespesaPage({ bloc }: { readonly bloc: FormularioDespesaBloc }) {
  // A failure that brings no motivo falls back to the general key.
  const [{ caso, motivo = 'falha_carregar_despesa' }, enviar] = useEstado(bloc);
  const { primaria } = usePaleta();
  return (
    <Etapa titulo={translate('editar_despesa')}>
      {caso === 'FormularioDespesaFalhaAoCarregarDespesa' ? (
        <FalhaAoCarregar
          texto={translate(motivo)}
          aoRepetir={() => enviar({ caso: 'CarregarDespesaDoFormularioEvent' })}
        />
      ) : (
        <IndicadorDeCarregamento cor={primaria} />
      )}
    </Etapa>
  );
}
