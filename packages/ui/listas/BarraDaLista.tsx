/*
 * Draws the bar above a list in one of two forms, chosen by `aberta`: the search field, or the
 * title with its buttons. It keeps no state of its own: opening and closing go through `abrir`,
 * and the button to synchronise sends an event to the bloc, whose state comes back as
 * `sincronizando` and `falhou`.
 */
import type { ReactNode } from 'react';
import { useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { ComId, ListaBloc } from '#/core/paginacao/ListaBloc';
import { AcaoDaBarra, AcaoVoltar, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDePesquisa } from '#/ui/componentes/BarraDePesquisa';
import { BarraDoApp, TituloDaBarra } from '#/ui/componentes/BarraDoApp';
import type { PesquisaNaLista } from './usePesquisaNaLista';

/**
 * Without `lerCodigo`, the search field has no button for scanning.
 */
interface BarraDaListaProps<T extends ComId>
  extends Pick<PesquisaNaLista, 'escrita' | 'aberta' | 'abrir'>,
    Partial<Pick<PesquisaNaLista, 'lido' | 'lerCodigo'>> {
  readonly bloc: ListaBloc<T>;
  readonly titulo: string;
  /** More buttons at the end of the bar. */
  readonly children?: ReactNode;
}

/** The app bar of a list: its title and buttons, or the search field. */
export function BarraDaLista<T extends ComId>({
  bloc,
  titulo,
  escrita,
  aberta,
  abrir,
  lido = false,
  lerCodigo,
  children,
}: BarraDaListaProps<T>) {
  // Both hooks stay above the early return, since React needs the same hooks in the same order on
  // every render.
  const [{ caso }, enviar] = useEstado(bloc);
  const sincronizando = useEmCurso(bloc, ['SincronizarListaEvent']);
  if (aberta) {
    return (
      <BarraDePesquisa
        dica={translate('pesquisar')}
        escrita={escrita}
        lido={lido}
        aoFechar={() => abrir(false)}
      >
        {lerCodigo && (
          <AcaoDaBarra
            nome="qr-code-scanner"
            rotulo={translate('ler_qr_code')}
            aoTocar={() => void lerCodigo()}
          />
        )}
      </BarraDePesquisa>
    );
  }
  // `children` are drawn in this form only, so they disappear during a search.
  return (
    <BarraDoApp>
      <AcaoVoltar />
      <TituloDaBarra texto={titulo} />
      <AcaoDaBarra nome="search" rotulo={translate('pesquisar')} aoTocar={() => abrir(true)} />
      <Sincronizar
        sincronizando={sincronizando}
        falhou={caso === 'FalhaAoSincronizarLista' || caso === 'ListaSemConexao'}
        aoTocar={() => enviar({ caso: 'SincronizarListaEvent' })}
      />
      {children}
    </BarraDoApp>
  );
}
