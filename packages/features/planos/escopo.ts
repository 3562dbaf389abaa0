/*
 * Registers on a scope how to build the repositories for plans and what belongs to them, and the
 * two blocs that the screens use. A recipe gets ler to fetch what it depends on; data sources and
 * stores are built inside the recipes, around ApiClient and Armazem, and are not registered
 * themselves. ApiClient, Armazem and AuxiliarDeSincronizacao are not registered here, so they must
 * be obtainable through ler when a recipe runs. PlanoRepository and JustificativasRepository each
 * wrap Armazem in a PlanoStore of their own, so they share plans through the storage beneath, not
 * through a common store object.
 */
import type { Escopo } from '#/base/Escopo';
import { ApiClient } from '#/core/http/ApiClient';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Armazem } from '#/core/store/Armazem';
import {
  EmpresaStore,
  JustificativaDigitadaStore,
  JustificativaStore,
  MoedaStore,
  PaginaStore,
  PlanoStore,
  TipoDePlanoStore,
} from '#/core/store/caixas';
import { DespesasDataSource } from '#/features/despesas/dados/DespesasDataSource';
import { EmpresasBloc } from './criacao/EmpresasBloc';
import { CampoExtraRepository } from './dados/CampoExtraRepository';
import { CamposExtrasDataSource } from './dados/CamposExtrasDataSource';
import { EmpresaRepository } from './dados/EmpresaRepository';
import { EmpresasDataSource } from './dados/EmpresasDataSource';
import { JustificativasDataSource } from './dados/JustificativasDataSource';
import { JustificativasRepository } from './dados/JustificativasRepository';
import { MoedaRepository } from './dados/MoedaRepository';
import { MoedasDataSource } from './dados/MoedasDataSource';
import { PerfilPoliticaRepository } from './dados/PerfilPoliticaRepository';
import { PerfisPoliticaDataSource } from './dados/PerfisPoliticaDataSource';
import { PlanoRepository } from './dados/PlanoRepository';
import { PlanosDataSource } from './dados/PlanosDataSource';
import { TipoPlanoRepository } from './dados/TipoPlanoRepository';
import { TiposPlanoDataSource } from './dados/TiposPlanoDataSource';
import { criarPlanosBloc } from './lista/criarPlanosBloc';
import { PlanosBloc } from './lista/PlanosBloc';

/** Expense plans of who is logged in, and what they refer to. */
export const proverPlanos = (escopo: Escopo): Escopo =>
  escopo
    .prover(
      PlanoRepository,
      (ler) =>
        new PlanoRepository(
          new PlanosDataSource(ler(ApiClient)),
          new DespesasDataSource(ler(ApiClient)),
          new PlanoStore(ler(Armazem)),
          new PaginaStore(ler(Armazem)),
        ),
    )
    .prover(
      MoedaRepository,
      (ler) => new MoedaRepository(new MoedasDataSource(ler(ApiClient)), new MoedaStore(ler(Armazem))),
    )
    .prover(
      TipoPlanoRepository,
      (ler) =>
        new TipoPlanoRepository(new TiposPlanoDataSource(ler(ApiClient)), new TipoDePlanoStore(ler(Armazem))),
    )
    .prover(
      JustificativasRepository,
      (ler) =>
        new JustificativasRepository(
          new JustificativasDataSource(ler(ApiClient)),
          new JustificativaStore(ler(Armazem)),
          new JustificativaDigitadaStore(ler(Armazem)),
          new PlanoStore(ler(Armazem)),
        ),
    )
    .prover(
      CampoExtraRepository,
      (ler) => new CampoExtraRepository(new CamposExtrasDataSource(ler(ApiClient))),
    )
    .prover(
      PerfilPoliticaRepository,
      (ler) => new PerfilPoliticaRepository(new PerfisPoliticaDataSource(ler(ApiClient))),
    )
    .prover(
      EmpresaRepository,
      (ler) => new EmpresaRepository(new EmpresasDataSource(ler(ApiClient)), new EmpresaStore(ler(Armazem))),
    )
    .prover(EmpresasBloc, (ler) => {
      // Takes the repository through ler instead of building another, so that the recipe
      // registered above stays the one place that knows how to make it.
      const bloc = new EmpresasBloc(ler(EmpresaRepository), ler(AuxiliarDeSincronizacao));
      // Sent as part of building the bloc, so whoever obtains it needn't ask for the first load.
      // Without this line the companies would wait until somebody else sent the event.
      bloc.enviar({ caso: 'CarregarEmpresasEvent' });
      // Nothing waits for the load here, so readers must cope with a bloc whose companies haven't
      // arrived yet.
      return bloc;
    })
    .prover(PlanosBloc, criarPlanosBloc);
