/*
 * Collects the record classes that have a type id from the model modules and builds one shared
 * table of them. The modules are imported as a whole, so a new record in one of them is found
 * without being named here, but a new module has to be added to `arquivos`.
 */
import * as app from '#/models/app';
import * as assistencia from '#/models/assistencia';
import * as conversas from '#/models/conversas';
import * as corridas from '#/models/corridas';
import * as despesas from '#/models/despesas';
import * as disponibilidade from '#/models/disponibilidade';
import * as empresas from '#/models/empresas';
import * as licenciado from '#/models/licenciado';
import * as pagamentos from '#/models/pagamentos';
import * as pedidos from '#/models/pedidos';
import * as planos from '#/models/planos';
import * as politicas from '#/models/politicas';
import * as quilometragem from '#/models/quilometragem';
import * as ranking from '#/models/ranking';
import * as segmentos from '#/models/segmentos';
import * as servicosDoPlano from '#/models/servicosDoPlano';
import * as sessao from '#/models/sessao';
import * as usuarios from '#/models/usuarios';
import { type ClasseArmazenavel, TabelaDeTipos } from './TabelaDeTipos';

const arquivos = [
  app,
  assistencia,
  conversas,
  corridas,
  despesas,
  disponibilidade,
  empresas,
  licenciado,
  pagamentos,
  pedidos,
  planos,
  politicas,
  quilometragem,
  ranking,
  segmentos,
  servicosDoPlano,
  sessao,
  usuarios,
];

/**
 * Modules also export other values and plain functions, which have no `definicao`. The id is
 * compared with undefined because 0 is a valid id, which a check for truth would leave out.
 */
const ehArmazenavel = (exportado: unknown): exportado is ClasseArmazenavel =>
  typeof exportado === 'function' && (exportado as Partial<ClasseArmazenavel>).definicao?.tipo !== undefined;

/** All records with a type id. Every box can read all of them. */
export const tabelaDeTiposArmazenaveis = new TabelaDeTipos(
  arquivos.flatMap((arquivo) => Object.values<unknown>(arquivo).filter(ehArmazenavel)),
);
