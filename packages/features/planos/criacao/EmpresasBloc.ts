import { Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { EmpresaRepository } from '#/features/planos/dados/EmpresaRepository';
import type { Empresa } from '#/models/empresas';

type EmpresasEvent =
  | { readonly caso: 'CarregarEmpresasEvent' | 'SincronizarEmpresasEvent' }
  /** An empty text ends the search. */
  | { readonly caso: 'PesquisarEmpresasEvent'; readonly texto: string };

export interface EmpresasState {
  readonly caso:
    | 'EmpresasInicial'
    | 'CarregandoEmpresas'
    | 'EmpresasCarregadas'
    | 'FalhaCarregarEmpresas'
    | 'SincronizandoEmpresas'
    | 'EmpresasSincronizadas'
    | 'FalhaSincronizarEmpresas'
    | 'PesquisandoEmpresas'
    /** Found on the device; the back-end may know more. */
    | 'EmpresasFiltradas'
    | 'EmpresasPesquisadas'
    | 'FalhaPesquisarEmpresas';
  readonly empresas: readonly Empresa[];
  readonly ultimaSincronizacao?: DataHora;
}

type Executando = Execucao<EmpresasState>;

/** The companies to choose from when a plan is created. */
export class EmpresasBloc extends Bloc<EmpresasEvent, EmpresasState> {
  #pesquisado = '';

  static readonly receita = doLogin((ler) => {
    const bloc = new EmpresasBloc(ler(EmpresaRepository), ler(AuxiliarDeSincronizacao));
    bloc.enviar({ caso: 'CarregarEmpresasEvent' });
    return bloc;
  });

  constructor(
    private readonly empresas: EmpresaRepository,
    private readonly auxiliar: AuxiliarDeSincronizacao,
  ) {
    super({ caso: 'EmpresasInicial', empresas: [] });
    this.tratar({
      CarregarEmpresasEvent: this.carregar,
      SincronizarEmpresasEvent: [this.sincronizar, descartavel],
      PesquisarEmpresasEvent: [this.pesquisar, reiniciavel],
    });
  }

  private async carregar(_: unknown, { emitir, relatar }: Executando): Promise<void> {
    emitir({ caso: 'CarregandoEmpresas', empresas: [] });
    try {
      const empresas = await this.empresas.consultarTodas();
      if (empresas.length) emitir({ caso: 'EmpresasCarregadas', empresas });
      this.enviar({ caso: 'SincronizarEmpresasEvent' });
    } catch (erro) {
      emitir({ caso: 'FalhaCarregarEmpresas', empresas: [] });
      relatar(erro);
    }
  }

  private async sincronizar(_: unknown, { emitir, relatar }: Executando): Promise<void> {
    if (this.auxiliar.consultadoHaMenosDe(this.state.ultimaSincronizacao)) return;
    if (this.state.empresas.length) emitir({ ...this.state, caso: 'SincronizandoEmpresas' });
    try {
      await this.empresas.sincronizarEmpresas();
      const todas = await this.empresas.consultarTodas();
      // What somebody searches for stays in front of them.
      const empresas = this.#pesquisado ? this.state.empresas : todas;
      emitir({ caso: 'EmpresasSincronizadas', empresas, ultimaSincronizacao: DataHora.agora() });
    } catch (erro) {
      emitir({ caso: 'FalhaSincronizarEmpresas', empresas: this.state.empresas });
      relatar(erro);
    }
  }

  private async pesquisar(
    { texto }: { readonly texto: string },
    { emitir, relatar }: Executando,
  ): Promise<void> {
    this.#pesquisado = texto;
    emitir({ caso: 'PesquisandoEmpresas', empresas: this.state.empresas });
    try {
      const empresas = await this.empresas.filtrarEmpresas(texto);
      emitir({ caso: texto ? 'EmpresasFiltradas' : 'EmpresasCarregadas', empresas });
      if (!texto) return;
      emitir({ caso: 'EmpresasPesquisadas', empresas: await this.empresas.pesquisarEmpresas(texto) });
    } catch (erro) {
      emitir({ caso: 'FalhaPesquisarEmpresas', empresas: this.state.empresas });
      relatar(erro);
    }
  }
}
