import type { Armazem } from './Armazem';
import * as caixas from './caixas';
import type { LocalStore } from './LocalStore';

const todas = Object.values(caixas);

interface ClasseDaCaixaDeSaida {
  new (armazem: Armazem): Pick<LocalStore<object, number>, 'manterSomente'>;
  readonly boxName: string;
  readonly caixaDoDono: string;
}

/** The boxes that are deleted if the key is lost. All of them can be fetched again. */
export const boxesWipedOnKeyLoss: readonly string[] = todas
  .filter(({ encrypted }) => encrypted)
  .map(({ boxName }) => boxName);

/** The boxes for what waits to be sent. Each record has an owner, and is only deleted with their data. */
export const caixasDeSaida = todas.filter(({ deSaida }) => deSaida) as readonly ClasseDaCaixaDeSaida[];

/**
 * The other boxes with a person's data, which are deleted after a logout. The last one only exists in earlier versions.
 */
export const boxesWipedOnLogout: readonly string[] = [
  ...todas.filter(({ doAparelho, deSaida }) => !doAparelho && !deSaida).map(({ boxName }) => boxName),
  'planoElegivelDespesaComprovante',
];
