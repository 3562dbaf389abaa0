import { Bloc, type Execucao, sequencial } from '#/base/Bloc';
import type { IdiomaRepository } from './IdiomaRepository';
import type { MensagensRepository } from './MensagensRepository';
import { type CodigoDoIdioma, idiomaDoSistema, idiomaEmUso, usarIdioma } from './traducoes';

interface CarregarTraducoesEvent {
  readonly tipo: 'CarregarTraducoesEvent';
  /** Without one, the language that was last chosen, else the device's. */
  readonly idioma?: CodigoDoIdioma;
}
interface AlterarIdiomaEvent {
  readonly tipo: 'AlterarIdiomaEvent';
  /** As the back-end writes it, such as "pt-BR". */
  readonly codigo: string;
}

type InternacionalizacaoState =
  | { readonly tipo: 'InternacionalizacaoInicial' | 'FalhaAoCarregarTraducoes' }
  | {
      readonly tipo: 'CarregandoTraducoes' | 'TraducoesCarregadas' | 'AlterandoIdioma';
      readonly idioma: CodigoDoIdioma;
    };

/** Chooses the language. The texts themselves are always there, whatever the state. */
export class InternacionalizacaoBloc extends Bloc<
  CarregarTraducoesEvent | AlterarIdiomaEvent,
  InternacionalizacaoState
> {
  constructor(
    private readonly idiomas: IdiomaRepository,
    private readonly mensagens: MensagensRepository,
  ) {
    super({ tipo: 'InternacionalizacaoInicial' });
    this.on('CarregarTraducoesEvent', this.carregar, sequencial);
    this.on('AlterarIdiomaEvent', this.alterar);
  }

  private async carregar(
    { idioma: pedido }: CarregarTraducoesEvent,
    { emitir, relatar }: Execucao<InternacionalizacaoState>,
  ) {
    try {
      const salvo = await this.idiomas.obterIdiomaSalvo();
      const idioma = pedido ?? salvo ?? idiomaEmUso();
      usarIdioma(idioma);
      emitir({ tipo: 'CarregandoTraducoes', idioma });
      if (idioma !== salvo) await this.idiomas.salvarIdioma(idioma);
      await this.mensagens.guardarMensagens(idioma);
      emitir({ tipo: 'TraducoesCarregadas', idioma });
    } catch (erro) {
      emitir({ tipo: 'FalhaAoCarregarTraducoes' });
      relatar(erro);
    }
  }

  /** Whoever loads the user says their language each time; mostly it is spoken already. */
  private alterar({ codigo }: AlterarIdiomaEvent, { emitir }: Execucao<InternacionalizacaoState>) {
    const idioma = idiomaDoSistema(codigo.toLowerCase());
    if (this.state.tipo === 'TraducoesCarregadas' && this.state.idioma === idioma) return;
    emitir({ tipo: 'AlterandoIdioma', idioma });
    this.enviar({ tipo: 'CarregarTraducoesEvent', idioma });
  }
}
