const ESTADOS = 'AC AL AP AM BA CE DF ES GO MA MT MS MG PA PB PR PE PI RJ RN RS RO RR SC SP SE TO'.split(' ');

/**
 * Finds the city in the text of an address. It stands before the state: "Rua A, 1 - Centro, Recife - PE,
 * Brasil" or "Recife, PE, Brasil".
 */
export function cidadeDaDescricao(descricao: string): string | undefined {
  const antesDoEstado = (escrever: (estado: string) => string) =>
    ESTADOS.map((estado) => descricao.split(escrever(estado)))
      .filter((partes) => partes.length > 1)
      .at(-1)?.[0];
  const inicio = antesDoEstado((estado) => `- ${estado}`) ?? antesDoEstado((estado) => `, ${estado},`);
  return inicio?.split(', ').at(-1)?.trimEnd();
}
