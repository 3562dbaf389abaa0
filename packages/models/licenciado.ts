import { comPadrao, comPadraoNoStore, inteiro, lista, logico, modelo, opcional, texto } from '#/base/modelo';

/** One setting of a licensee, such as a feature switch. */
export class ParametroDoLicenciado extends modelo(
  'ParametroDoLicenciado',
  {
    id: inteiro(),
    chave: texto(),
    valor: comPadrao(texto(), 'false'),
    /** The company that the setting belongs to. */
    idEmpresa: opcional(inteiro({ nada: 0 })),
  },
  { tipo: 29 },
) {}

/** The client company account under which people log in. */
export class Licenciado extends modelo(
  'Licenciado',
  {
    id: inteiro(),
    nome: texto(),
    nomeCurto: texto({ comparado: false }),
    /** Whether the licensee uses the expense module. */
    expense: logico({ json: 'usaExpense' }),
    parametros: comPadraoNoStore(
      lista(() => ParametroDoLicenciado),
      [],
    ),
  },
  { tipo: 1 },
) {}

/** An identity service that people of a licensee may log in with. */
export class SingleSignOn extends modelo(
  'SingleSignOn',
  {
    id: inteiro(),
    /** What the login screen calls it. */
    nome: texto(),
    url: texto(),
    issuer: texto(),
    samlRequest: texto(),
    /** Not sent by the back-end: whoever fetches a licensee's services adds it. */
    idLicenciado: opcional(inteiro()),
  },
  { tipo: 77 },
) {}

const mesmaChave = (a: string, b: string): boolean => a.toLowerCase() === b.toLowerCase();

export const buscarParametroLicenciado = (
  licenciado: Licenciado,
  chave: string,
): ParametroDoLicenciado | undefined =>
  licenciado.parametros.find((parametro) => mesmaChave(parametro.chave, chave));

/** Whether a feature switch is on. Without a licensee none is. */
export const parametroLicenciadoAtivo = (licenciado: Licenciado | undefined, chave: string): boolean =>
  licenciado !== undefined && buscarParametroLicenciado(licenciado, chave)?.valor.toLowerCase() === 'true';
