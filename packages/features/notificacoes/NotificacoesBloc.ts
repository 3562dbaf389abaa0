import { agrupavel, Bloc, type Execucao } from '#/base/Bloc';
import { comPaciencia } from '#/base/comPrazo';
import { doLogin } from '#/base/Escopo';
import { iguais } from '#/base/igualdade';
import type { Objeto } from '#/base/leitura';
import { CaixaDeEntrada, ehRepeticao } from '#/core/push/CaixaDeEntrada';
import { PushTokenRepository } from '#/core/push/PushTokenRepository';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { comoEsperaPor, itensQueEsperam, temIlegiveis } from '#/features/autorizacoes/dados/itensQueEsperam';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import { itensEmConferencia } from '#/features/conferencia_pagamentos/dados/itensEmConferencia';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import type { MensagemRemotaEmBackground } from '#/models/app';
import type { Plano } from '#/models/planos';
import { cicloDeVida } from '#/platform/cicloDeVida';
import type { CicloDeVida } from '#/platform/cicloDeVida.tipos';
import { permissoes } from '#/platform/permissoes';
import type { PermissaoService } from '#/platform/permissoes.tipos';
import { push } from '#/platform/push';
import type { Push } from '#/platform/push.tipos';
import { type Aviso, avisoDoPush } from './avisoDoPush';

type NotificacoesEvent =
  | { readonly caso: 'ReceberNotificacoesEvent' | 'ProximoAvisoEvent' | 'AvisoEncerradoEvent' }
  | { readonly caso: 'EsperarEvent'; readonly espera: boolean };

interface NotificacoesState {
  readonly caso: 'SemAviso' | 'ExibindoNotificacaoNoApp' | 'Esperando';
  readonly aviso?: Aviso;
}

interface Aparelho {
  readonly push: Push;
  readonly permissoes: Pick<PermissaoService, 'concedida'>;
  readonly cicloDeVida: CicloDeVida;
}

/**
 * Shows the push messages to people, one after the other, and each once. A message that waits is stored on the device,
 * so it isn't lost if the app is killed.
 */
export class NotificacoesBloc extends Bloc<NotificacoesEvent, NotificacoesState> {
  /** The latest message that was handled, to recognise it if the back-end sends it again. */
  #ultima: MensagemRemotaEmBackground | undefined;

  static readonly receita = doLogin(
    (ler) =>
      new NotificacoesBloc(
        ler(CaixaDeEntrada),
        ler(PushTokenRepository),
        ler(ConversaRepository),
        ler(PlanosDataSource),
        ler(Novidades),
        idDoUsuario(ler),
        { push, permissoes, cicloDeVida },
      ),
  );

  constructor(
    private readonly entrada: CaixaDeEntrada,
    private readonly tokens: PushTokenRepository,
    private readonly conversas: ConversaRepository,
    private readonly planos: PlanosDataSource,
    novidades: Pick<Novidades, 'buscarJa'>,
    private readonly idUsuario: number,
    private readonly aparelho: Aparelho,
  ) {
    super({ caso: 'SemAviso' });
    this.tratar({
      ReceberNotificacoesEvent: [this.receber, agrupavel],
      ProximoAvisoEvent: [this.mostrarProximo, agrupavel],
      AvisoEncerradoEvent: this.encerrar,
      EsperarEvent: this.esperar,
    });
    this.aoFechar(
      entrada.chegadas.ouvir((data) => {
        const aviso = avisoSeLegivel(data);
        // A chat message brings all its news itself.
        if (aviso && aviso.tipo !== 'MensagemGrupoPedido') novidades.buscarJa();
        this.enviar({ caso: 'ProximoAvisoEvent' });
      }),
    );
    this.aoFechar(aparelho.push.ouvirToken(() => this.enviar({ caso: 'ReceberNotificacoesEvent' })));
    this.aoFechar(
      aparelho.cicloDeVida.ouvir((emSegundoPlano) => {
        if (emSegundoPlano) return;
        // The user may have given the permission in the settings, or an earlier registration may have failed.
        this.enviar({ caso: 'ReceberNotificacoesEvent' });
        this.enviar({ caso: 'ProximoAvisoEvent' });
      }),
    );
  }

  /** Registers the device for push messages, if the user allows notifications. */
  private async receber(): Promise<void> {
    const { permissoes, push } = this.aparelho;
    if (await permissoes.concedida('notificacao')) await this.tokens.registrar(push, this.idUsuario);
  }

  private async mostrarProximo(
    _: unknown,
    { emitir, relatar, sinal }: Execucao<NotificacoesState>,
  ): Promise<void> {
    // Don't show it in the background: if the app was killed there, nobody would have seen it.
    const podeMostrar = () =>
      this.state.caso === 'SemAviso' && !sinal.aborted && !this.aparelho.cicloDeVida.emSegundoPlano;
    if (!podeMostrar()) return;
    const esperando = await this.semResolvidas(await this.entrada.consultar(), relatar);
    const [primeira] = esperando;
    if (!primeira || !podeMostrar()) return;
    const iguaisAEla = esperando.filter(({ data }) => iguais(data, primeira.data));
    const tratadas = new Set(iguaisAEla);
    const repetida = this.#ultima && ehRepeticao(primeira, this.#ultima);
    this.#ultima = iguaisAEla.at(-1);
    if (!repetida) {
      try {
        let aviso = avisoDoPush(primeira.data);
        for (const [mensagem, avisoDela] of daMesmaConversa(esperando, aviso)) {
          await this.conversas.receberMensagem(avisoDela.mensagem).catch(relatar);
          tratadas.add(mensagem);
          this.#ultima = mensagem;
          aviso = avisoDela;
        }
        if (aviso) emitir({ caso: 'ExibindoNotificacaoNoApp', aviso });
      } catch (erro) {
        relatar(erro);
      }
    }
    await this.entrada.retirar([...tratadas]);
    this.enviar({ caso: 'ProximoAvisoEvent' });
  }

  /**
   * Removes the notices about plans in which nothing waits for this person any more, and gives the other messages. All
   * plans are fetched at once, so that the first question comes soon; if that fails, people are asked about each.
   */
  private async semResolvidas(
    mensagens: readonly MensagemRemotaEmBackground[],
    relatar: (erro: unknown) => void,
  ): Promise<readonly MensagemRemotaEmBackground[]> {
    const avisos = mensagens.map(({ data }) => avisoSeLegivel(data));
    // Another message comes first, and doesn't wait for plans.
    if (!ehDePlano(avisos[0])) return mensagens;
    const ids = new Set(avisos.filter(ehDePlano).map(({ idPlano }) => idPlano));
    const planos = await comPaciencia(this.planos.consultarPlanosPorIds([...ids]).catch(relatar));
    const resolvidas = mensagens.filter((_, indice) => {
      const aviso = avisos[indice];
      const plano = ehDePlano(aviso) && planos?.find(({ id }) => id === aviso.idPlano);
      return plano && !esperaPor(plano, aviso.tipo, this.idUsuario);
    });
    await this.entrada.retirar(resolvidas).catch(relatar);
    return mensagens.filter((mensagem) => !resolvidas.includes(mensagem));
  }

  /** Keeps further messages back while people type on the screen that one of them has opened. */
  private esperar({ espera }: { readonly espera: boolean }, execucao: Execucao<NotificacoesState>): void {
    if (this.state.aviso) return;
    if (espera) execucao.emitir({ caso: 'Esperando' });
    else this.encerrar(undefined, execucao);
  }

  private encerrar(_: unknown, { emitir }: Execucao<NotificacoesState>): void {
    emitir({ caso: 'SemAviso' });
    this.enviar({ caso: 'ProximoAvisoEvent' });
  }
}

type AvisoDePlano = Extract<Aviso, { readonly idPlano: number }>;

const ehDePlano = (aviso: Aviso | undefined): aviso is AvisoDePlano =>
  aviso !== undefined && 'idPlano' in aviso;

const esperaPor = (plano: Plano, tipo: AvisoDePlano['tipo'], idUsuario: number): boolean =>
  temIlegiveis(plano) ||
  (tipo === 'Conferencia' ? itensEmConferencia(plano) : itensQueEsperam(comoEsperaPor(plano, idUsuario)))
    .length > 0;

type AvisoDeConversa = Extract<Aviso, { readonly tipo: 'MensagemGrupoPedido' }>;

/**
 * All waiting messages of the same conversation, the latest last. People are only shown the latest one; they read the
 * others in the conversation.
 */
function daMesmaConversa<M extends { readonly data: Objeto }>(
  esperando: readonly M[],
  aviso: Aviso | undefined,
): readonly (readonly [M, AvisoDeConversa])[] {
  if (aviso?.tipo !== 'MensagemGrupoPedido') return [];
  return esperando
    .flatMap((mensagem) => {
      const outro = avisoSeLegivel(mensagem.data);
      const ehDela = outro?.tipo === aviso.tipo && outro.idConversa === aviso.idConversa;
      return ehDela ? [[mensagem, outro] as const] : [];
    })
    .sort(([, a], [, b]) => a.mensagem.data.comparar(b.mensagem.data));
}

/** Reads a message for this purpose. If it can't be read, the failure is reported when its own turn comes. */
function avisoSeLegivel(data: Objeto): Aviso | undefined {
  try {
    return avisoDoPush(data);
  } catch {
    return undefined;
  }
}
