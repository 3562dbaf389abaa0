/*
 * Stores one language record and reads its code back, narrowed to a language that the app has
 * texts for. Callers pass only the code; the names that are stored with it come from the table
 * below.
 */
import { doApp } from '#/base/Escopo';
import { IdiomaStore } from '#/core/store/caixas';
import { Idioma } from '#/models/app';
import { type CodigoDoIdioma, idiomaDoSistema } from './traducoes';

const idiomasDisponiveis: Readonly<
  Record<CodigoDoIdioma, { readonly nome: string; readonly nomeNativo: string }>
> = {
  'pt-br': { nome: 'Português', nomeNativo: 'Português' },
  'en-gb': { nome: 'Inglês', nomeNativo: 'English' },
  'es-es': { nome: 'Espanhol', nomeNativo: 'Español' },
};

/** Keeps the language that was last chosen on this device. */
export class IdiomaRepository {
  static readonly receita = doApp((ler) => new IdiomaRepository(ler(IdiomaStore)));

  constructor(private readonly idiomas: IdiomaStore) {}

  async obterIdiomaSalvo(): Promise<CodigoDoIdioma | undefined> {
    const salvo = await this.idiomas.fetch();
    // Nothing stored stays undefined, so that the bloc can fall back to the language in use. A
    // stored code without texts, such as "fr-fr", gives "en-gb".
    return salvo && idiomaDoSistema(salvo.codigo);
  }

  salvarIdioma(codigo: CodigoDoIdioma): Promise<void> {
    return this.idiomas.put(new Idioma({ codigo, ...idiomasDisponiveis[codigo] }));
  }
}
