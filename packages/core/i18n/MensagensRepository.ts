import { doApp } from '#/base/Escopo';
import { MensagemInternacionalizadaStore } from '#/core/store/caixas';
import { MensagemInternacionalizada } from '#/models/app';
import { tabelas } from './tabelas';
import type { CodigoDoIdioma } from './traducoes';

/** The device's own copy of the texts. */
export class MensagensRepository {
  static readonly receita = doApp((ler) => new MensagensRepository(ler(MensagemInternacionalizadaStore)));

  constructor(private readonly mensagens: MensagemInternacionalizadaStore) {}

  /** Most starts find the copy as it should be, and write nothing. */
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
