import { doApp } from '#/base/Escopo';
import { iguais } from '#/base/igualdade';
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
    const atuais = Object.entries(tabelas[idioma])
      .map(([key, mensagem]) => new MensagemInternacionalizada({ key, mensagem }))
      .sort((a, b) => (a.key < b.key ? -1 : 1));
    if (!iguais(atuais, await this.mensagens.fetchAll())) await this.mensagens.save(atuais);
  }
}
