import { doApp } from '#/base/Escopo';
import { MensagemInternacionalizadaStore } from '#/core/store/caixas';
import { MensagemInternacionalizada } from '#/models/app';
import { tabelas } from './tabelas';
import type { CodigoDoIdioma } from './traducoes';

/** A copy of all texts in the store, in the current language. */
export class MensagensRepository {
  static readonly receita = doApp((ler) => new MensagensRepository(ler(MensagemInternacionalizadaStore)));

  constructor(private readonly mensagens: MensagemInternacionalizadaStore) {}

  /** Writes only if the copy differs, which is rare. */
  async guardarMensagens(idioma: CodigoDoIdioma): Promise<void> {
    const textos: Readonly<Record<string, string>> = tabelas[idioma];
    const copia = await this.mensagens.fetchAll();
    const mesmos = copia.every(({ key, mensagem }) => textos[key] === mensagem);
    if (mesmos && copia.length === Object.keys(textos).length) return;
    await this.mensagens.save(
      Object.entries(textos).map(([key, mensagem]) => new MensagemInternacionalizada({ key, mensagem })),
    );
  }
}
