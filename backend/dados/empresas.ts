import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { perfisDeAcesso } from './perfisDeAcesso';

export const SERVICOS_DE_VIAGEM = ['Aereo', 'Hotel', 'Carro', 'Seguro', 'Rodoviario', 'Taxi'];

/** The same object is sent as `Empresa` and as `EmpresaDoUsuario`: each takes the keys that it needs. */
type Empresa = Registro<'Empresa'> & Registro<'EmpresaDoUsuario'>;

export const empresas = (dados: Dados) => {
  const grupo = { id: 45, nome: 'Grupo Tamarindo' };
  const parametros = { diasRetroativos: 60, servicosPermitidos: SERVICOS_DE_VIAGEM };
  return {
    engenharia: {
      id: 41,
      nome: 'Tamarindo Engenharia S.A.',
      razaoSocial: 'Tamarindo Engenharia e Construções S.A.',
      grupo,
      parametros,
    },
    energia: {
      id: 42,
      nome: 'Tamarindo Energia Ltda.',
      razaoSocial: 'Tamarindo Energia Renovável Ltda.',
      grupo,
      parametros,
      perfilAcessoDefault: dados.ler(perfisDeAcesso).autorizadorDaEnergia,
    },
    /** The people of this company have their access profiles at another licensee. */
    logistica: {
      id: 43,
      nome: 'Serra Lilás Logística Ltda.',
      razaoSocial: 'Serra Lilás Transportes e Logística Ltda.',
      parametros,
      idLicenciadoExpense: 122,
    },
  } satisfies Record<string, Empresa>;
};
