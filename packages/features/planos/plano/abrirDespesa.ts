import { translate } from '#/core/i18n/traducoes';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import type { Despesa } from '#/models/despesas';
import { abrirPaginaDoPlano } from './abrirPaginaDoPlano';
import type { PlanoEvent } from './PlanoBloc';

/** Lets people change an expense: recorded trips on the web page, which knows their way. */
export const abrirDespesa = (
  despesa: Despesa,
  idPlano: number,
  enviar?: (evento: PlanoEvent) => void,
): Promise<void> =>
  ehDespesaPorKm(despesa)
    ? abrirPaginaDoPlano({
        idPlano,
        pagina: `despesa/${despesa.id}`,
        titulo: translate('editar_despesa'),
        enviar,
      })
    : abrirFormularioDeDespesa({ despesa, idPlano });
