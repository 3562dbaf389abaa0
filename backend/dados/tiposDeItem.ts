import type { Registro } from '../nucleo/formas';

/** The types of expenses and planned items. */
export const tiposDeItem = () =>
  ({
    refeicao: { id: 111, nome: 'Refeição', categoria: 'Alimentacao' },
    taxi: { id: 112, nome: 'Táxi', categoria: 'Transporte' },
    hospedagem: { id: 113, nome: 'Hospedagem', categoria: 'Hospedagem' },
    papelaria: { id: 114, nome: 'Papelaria', categoria: 'Escritorio' },
    quilometragem: {
      id: 115,
      nome: 'Quilometragem',
      categoria: 'Transporte',
      valorUnitario: 1.5,
      unidade: 'km',
    },
    brinde: { id: 116, nome: 'Brinde', categoria: 'Entretenimento', semValorContabil: true },
  }) satisfies Record<string, Registro<'TipoDeItemDePlano'>>;
