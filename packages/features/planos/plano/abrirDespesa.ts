import { translate } from '#/core/i18n/traducoes';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { Despesa } from '#/models/despesas';
import { abrirPaginaDoPlano } from './abrirPaginaDoPlano';

/** Opens an expense to be changed. Recorded drives are changed on the web page, which shows their route. */
export const abrirDespesa = (planos: PlanoRepository, despesa: Despesa, idPlano: number): Promise<void> =>
  ehDespesaPorKm(despesa)
    ? abrirPaginaDoPlano(planos, {
        idPlano,
        pagina: `despesa/${despesa.id}`,
        titulo: translate('editar_despesa'),
      })
    : abrirFormularioDeDespesa({ despesa, idPlano });
