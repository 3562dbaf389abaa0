/*
 * Holds the two ends of a ride and fills them from two sources: the phone's position and an
 * address that people choose. Both can write `origem`, and locating takes several waits, so it
 * looks at the current state again just before it writes. A located origin has a `ponto`, while a
 * chosen address has only its text.
 */
import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import type { Lugar } from '#/models/corridas';
import type { PermissaoService } from '#/platform/permissoes.tipos';
import type { Posicionamento } from '#/platform/posicao.tipos';

type QuelvarGoEvent =
  | { readonly caso: 'LocalizarOrigemEvent' }
  | { readonly caso: 'SugestaoSelecionadaEvent'; readonly ponta: TipoDeEndereco; readonly endereco: string };

export type TipoDeEndereco = 'origem' | 'destino';

interface QuelvarGoState extends Readonly<Partial<Record<TipoDeEndereco, Lugar | undefined>>> {
  readonly caso: 'QuelvarGoInicial' | 'OrigemLocalizada' | 'SugestaoSelecionada';
}

interface Aparelho {
  readonly permissoes: Pick<PermissaoService, 'concedida'>;
  readonly posicao: Pick<Posicionamento, 'atual' | 'enderecoPorCoordenadas'>;
}

/** The start and the end of a ride. It starts at the user's position, unless people choose another address. */
export class QuelvarGoBloc extends Bloc<QuelvarGoEvent, QuelvarGoState> {
  constructor(
    private readonly aparelho: Aparelho,
    destino: Lugar | undefined,
  ) {
    super({ caso: 'QuelvarGoInicial', destino });
    this.tratar({
      LocalizarOrigemEvent: [this.localizar, descartavel],
      // The computed key changes just the chosen end. The new object has no `ponto`, so the
      // coordinates of the former place don't stay with the new address.
      SugestaoSelecionadaEvent: ({ ponta, endereco }, execucao) =>
        this.mudar(execucao, 'SugestaoSelecionada', { [ponta]: { endereco } }),
    });
  }

  private async localizar(_: unknown, execucao: Execucao<QuelvarGoState>): Promise<void> {
    const { permissoes, posicao } = this.aparelho;
    // Only checks the permission. Without it the state doesn't change, and the origin stays empty
    // until people choose one.
    if (!(await permissoes.concedida('localizacao'))) return;
    const { latitude, longitude } = await posicao.atual();
    const ponto = { latitude, longitude };
    const achado = await posicao.enderecoPorCoordenadas(ponto).catch(execucao.relatar);
    // `||` covers a failed lookup as well as an empty address.
    const endereco = achado || `${latitude}, ${longitude}`;
    // People may have chosen an address meanwhile: keep it.
    if (!this.state.origem) this.mudar(execucao, 'OrigemLocalizada', { origem: { endereco, ponto } });
  }
}
