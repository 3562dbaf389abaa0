import { type ReactElement, useEffect } from 'react';
import type { Andamento } from '#/base/AndamentosBloc';
import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import type { AutorizacaoBloc } from './AutorizacaoBloc';

/** Milliseconds after which the waiting screen closes, so that people can go on. The result is shown when it comes. */
const MAIOR_ESPERA = 20_000;

/**
 * Sends an approval and shows its progress over whatever screen is open: first that it is being sent, then its result.
 */
export function acompanharAutorizacao<T extends { readonly id: number }, R>(
  bloc: AutorizacaoBloc<T, R>,
  visto: T,
  desenhar: (andamento: Andamento<unknown, R>) => ReactElement,
): void {
  const { id } = visto;
  let aberta = false;
  const abrir = () => {
    aberta = true;
    const tela = mostrar(<AndamentoDaAutorizacao bloc={bloc} id={id} desenhar={desenhar} />, {
      tipo: 'tela',
      rotulo: `${translate('autorizacao')} #${id}`,
    });
    void tela.then(() => {
      aberta = false;
    });
  };
  bloc.enviar({ caso: 'AutorizarEvent', visto });
  abrir();
  const parar = bloc.ouvir(({ andamentos }) => {
    if (andamentos.get(id)?.caso === 'emCurso') return;
    parar();
    // The failure may be that people were logged out. Their bloc closes in a moment, and the login page can't show it.
    setTimeout(() => {
      if (!aberta && !bloc.fechado) abrir();
    });
  });
}

interface AndamentoDaAutorizacaoProps<T extends { readonly id: number }, R> {
  readonly bloc: AutorizacaoBloc<T, R>;
  readonly id: number;
  readonly desenhar: (andamento: Andamento<unknown, R>) => ReactElement;
}

function AndamentoDaAutorizacao<T extends { readonly id: number }, R>({
  bloc,
  id,
  desenhar,
}: AndamentoDaAutorizacaoProps<T, R>) {
  const [{ andamentos }] = useEstado(bloc);
  const andamento = andamentos.get(id);
  const fechar = useFechar();
  const emCurso = andamento?.caso === 'emCurso';
  useEffect(() => {
    if (!emCurso) return undefined;
    const relogio = setTimeout(() => fechar(), MAIOR_ESPERA);
    return () => clearTimeout(relogio);
  }, [emCurso, fechar]);
  return andamento ? desenhar(andamento) : null;
}
