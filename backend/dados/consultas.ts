import type { Registro } from '../nucleo/formas';

/** Short lists that forms choose from and nobody changes. */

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
