import { depoisDoInicio } from '#/base/aosPoucos';
import { Bloc, type Execucao, sequencial } from '#/base/Bloc';
import { doApp } from '#/base/Escopo';
import { IdiomaRepository } from './IdiomaRepository';
import { MensagensRepository } from './MensagensRepository';
import { type CodigoDoIdioma, idiomaDoSistema, idiomaEmUso, usarIdioma } from './traducoes';

interface CarregarTraducoesEvent {
  readonly caso: 'CarregarTraducoesEvent';
  /** If missing: the language that was last chosen, else the device's. */
  readonly idioma?: CodigoDoIdioma;
}
interface AlterarIdiomaEvent {
  readonly caso: 'AlterarIdiomaEvent';
  /** As the back-end writes it, such as "pt-BR". */
  readonly codigo: string;
}

type InternacionalizacaoState =
  | { readonly caso: 'InternacionalizacaoInicial' | 'FalhaAoCarregarTraducoes' }
  | {
      readonly caso: 'CarregandoTraducoes' | 'TraducoesCarregadas' | 'AlterandoIdioma';
      readonly idioma: CodigoDoIdioma;
    };

/** Chooses the language. The texts themselves are always there, whatever the state. */
export class InternacionalizacaoBloc extends Bloc<
  CarregarTraducoesEvent | AlterarIdiomaEvent | { readonly caso: 'GuardarTextosEvent' },
  InternacionalizacaoState
> {
  static readonly receita = doApp(
    (ler) => new InternacionalizacaoBloc(ler(IdiomaRepository), ler(MensagensRepository)),
  );

  constructor(
    private readonly idiomas: IdiomaRepository,
    private readonly mensagens: MensagensRepository,
  ) {
    super({ caso: 'InternacionalizacaoInicial' });
    this.tratar({
      CarregarTraducoesEvent: [this.carregarTraducoes, sequencial],
      AlterarIdiomaEvent: this.alterarIdioma,
      GuardarTextosEvent: [this.guardarTextos, sequencial],
    });
  }

  private async carregarTraducoes(
    { idioma: pedido }: CarregarTraducoesEvent,
    { emitir, relatar }: Execucao<InternacionalizacaoState>,
  ) {
    try {
      const salvo = await this.idiomas.obterIdiomaSalvo();
      const idioma = pedido ?? salvo ?? idiomaEmUso();
      usarIdioma(idioma);
      emitir({ caso: 'CarregandoTraducoes', idioma });
      if (idioma !== salvo) await this.idiomas.salvarIdioma(idioma);
      emitir({ caso: 'TraducoesCarregadas', idioma });
      this.enviar({ caso: 'GuardarTextosEvent' });
    } catch (erro) {
      emitir({ caso: 'FalhaAoCarregarTraducoes' });
      relatar(erro);
    }
  }

  /** Later, since the copy is a tenth of the work of a start, and the app itself doesn't read it. */
  private async guardarTextos(_: unknown, { relatar }: Execucao<InternacionalizacaoState>) {
    await depoisDoInicio();
    await this.mensagens.guardarMensagens(idiomaEmUso()).catch(relatar);
  }

  /** The user's language comes each time that the user is loaded; mostly it is in use already. */
  private alterarIdioma({ codigo }: AlterarIdiomaEvent, { emitir }: Execucao<InternacionalizacaoState>) {
    const idioma = idiomaDoSistema(codigo.toLowerCase());
    if ('idioma' in this.state && this.state.idioma === idioma) return;
    emitir({ caso: 'AlterandoIdioma', idioma });
    this.enviar({ caso: 'CarregarTraducoesEvent', idioma });
  }
}
