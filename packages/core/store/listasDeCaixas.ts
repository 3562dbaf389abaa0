import type { Armazem } from './Armazem';
import * as caixas from './caixas';
import type { LocalStore } from './LocalStore';

const todas = Object.values(caixas);

interface ClasseDaCaixaDeSaida {
  new (armazem: Armazem): Pick<LocalStore<object, number>, 'manterSomente'>;
  readonly boxName: string;
  readonly caixaDoDono: string;
}

/** Nobody can read these without the key. All of them can be fetched again. */
export const boxesWipedOnKeyLoss: readonly string[] = todas
  .filter(({ encrypted }) => encrypted)
  .map(({ boxName }) => boxName);

/** What waits to be sent. Each of its records has an owner, and leaves the device only with them. */
export const caixasDeSaida = todas.filter(({ deSaida }) => deSaida) as readonly ClasseDaCaixaDeSaida[];

/** What else belongs to a person leaves the device with them; the last name is that of a box of earlier versions. */
export const boxesWipedOnLogout: readonly string[] = [
  ...todas.filter(({ doAparelho, deSaida }) => !doAparelho && !deSaida).map(({ boxName }) => boxName),
  'planoElegivelDespesaComprovante',
];
