import type { ReactNode } from 'react';
import { useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { ComId, ListaBloc } from '#/core/paginacao/ListaBloc';
import { AcaoDaBarra, AcaoVoltar, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDePesquisa } from '#/ui/componentes/BarraDePesquisa';
import { BarraDoApp, TituloDaBarra } from '#/ui/componentes/BarraDoApp';
import type { PesquisaNaLista } from './usePesquisaNaLista';

interface BarraDaListaProps<T extends ComId>
  extends Pick<PesquisaNaLista, 'escrita' | 'aberta' | 'abrir'>,
    Partial<Pick<PesquisaNaLista, 'lido' | 'lerCodigo'>> {
  readonly bloc: ListaBloc<T>;
  readonly titulo: string;
  /** Further signs at its end. */
  readonly children?: ReactNode;
}

/** A list's name and what can be done with it, or the search in their place. */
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
