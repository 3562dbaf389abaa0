import type { Registro } from '../nucleo/formas';

/** Short lists from which people choose in forms. They never change. */

export const paises = (): Registro<'Nacionalidade'>[] => [
  { codigo: 'AR', nome: 'Argentina' },
  { codigo: 'BR', nome: 'Brasil' },
  { codigo: 'CL', nome: 'Chile' },
  { codigo: 'CO', nome: 'Colômbia' },
  { codigo: 'ES', nome: 'Espanha' },
  { codigo: 'US', nome: 'Estados Unidos' },
  { codigo: 'FR', nome: 'França' },
  { codigo: 'IT', nome: 'Itália' },
  { codigo: 'JP', nome: 'Japão' },
  { codigo: 'PT', nome: 'Portugal' },
  { codigo: 'GB', nome: 'Reino Unido' },
  { codigo: 'UY', nome: 'Uruguai' },
];

export const bancos = (): Registro<'InstituicaoBancaria'>[] => [
  { id: 61, nome: 'Banco Ipê', descricao: 'Banco Ipê' },
  { id: 62, nome: 'Banco Sabiá', descricao: 'Banco Sabiá' },
];

/** The price of one unit in reais, for expenses that are sent without an exchange rate. */
interface Moeda extends Registro<'Moeda'> {
  readonly emReais: number;
}

export const moedas = (): Moeda[] => [
  { codigo: 'BRL', nome: 'Real brasileiro', emReais: 1 },
  { codigo: 'USD', nome: 'Dólar americano', emReais: 5.52 },
  { codigo: 'EUR', nome: 'Euro', emReais: 6 },
  { codigo: 'GBP', nome: 'Libra esterlina', emReais: 7.02 },
  { codigo: 'ARS', nome: 'Peso argentino', emReais: 0.006 },
  { codigo: 'CLP', nome: 'Peso chileno', emReais: 0.0058 },
];

/** The justifications that people can choose if their plan violates a policy. */
export const justificativasDePlano = (): Registro<'Justificativa'>[] => [
  { id: 161, descricao: 'Não havia opção mais barata no local', tipo: 1 },
  { id: 162, descricao: 'Despesa pedida pelo cliente', tipo: 1 },
  { id: 163, descricao: 'Urgência da obra', tipo: 1 },
  { id: 164, descricao: 'Comprovante perdido', tipo: 2 },
];

/** The justifications for bookings. Private and deleted ones are sent, too, but the app must not offer them. */
export const justificativasDeViagem = (): Registro<'Justificativa'>[] =>
  [
    { id: 171, descricao: 'Horário da reunião', excluida: false, privado: false },
    { id: 172, descricao: 'Voo mais barato com duas conexões', excluida: false, privado: false },
    { id: 173, descricao: 'Viagem junto com o cliente', excluida: false, privado: false },
    { id: 174, descricao: 'Diretoria', excluida: false, privado: true },
    { id: 175, descricao: 'Programa de milhagem', excluida: true, privado: false },
  ].map((cada) => ({ ...cada, idEmpresa: 41, tipo: 8 }));

/** Additional fields that companies want in each plan. */
export const camposExtras = (): (Registro<'CampoExtra'> & { readonly idEmpresa: number })[] => [
  { id: 181, nome: 'Número do contrato', obrigatorio: true, itens: [], idEmpresa: 42 },
  {
    id: 182,
    nome: 'Frente de trabalho',
    obrigatorio: false,
    itens: ['Campo', 'Escritório', 'Laboratório'].map((nome) => ({ valor: { nome } })),
    idEmpresa: 41,
  },
];
