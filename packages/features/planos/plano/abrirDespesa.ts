import { translate } from '#/core/i18n/traducoes';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import type { Despesa } from '#/models/despesas';
import { abrirPaginaDoPlano } from './abrirPaginaDoPlano';
import type { PlanoEvent } from './PlanoBloc';

/** Opens an expense to be changed. Recorded drives are changed on the web page, which shows their route. */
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
