/*
 * Sets up the search for companies with two sources, first the device and then the back-end.
 */
import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { naRede, PesquisaBloc } from '#/core/pesquisa/PesquisaBloc';
import { EmpresaRepository } from '#/features/planos/dados/EmpresaRepository';
import type { Empresa } from '#/models/empresas';

/** Searches for companies to which a plan can be charged. */
export class EmpresasBloc extends PesquisaBloc<Empresa> {
  static readonly receita = doLogin((ler) => {
    const empresas = ler(EmpresaRepository);
    return new EmpresasBloc([
      (texto) => empresas.filtrarEmpresas(texto),
      naRede(ler(ConnectivityService), async (texto) => {
        // Without a text, the companies are synchronized first and then read from the repository.
        // Reading them before that ends could give an outdated list.
        if (texto) return empresas.pesquisarEmpresas(texto);
        await empresas.sincronizarEmpresas();
        return empresas.consultarTodas();
      }),
    ]);
  });
}
