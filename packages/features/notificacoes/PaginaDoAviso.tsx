import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { useAoMudar, useDoEscopo } from '#/base/react';
import type { ListaState } from '#/core/paginacao/ListaBloc';
import { AutorizacoesBloc } from '#/features/autorizacoes/lista/AutorizacoesBloc';
import { PlanosConferenciaBloc } from '#/features/conferencia_pagamentos/conferencia/PlanosConferenciaBloc';
import type { Plano } from '#/models/planos';
import { abrirPorCima, navegador, substituirRota, voltar } from '#/ui/navegacao';
import { useSobreposicoes, useTelaLivre } from '#/ui/sobreposicoes/sobreposicoes';
import { NotificacoesBloc } from './NotificacoesBloc';
import { ouvirDigitacao } from './ouvirDigitacao';

/** The screens to which notices about a plan lead, with their lists. Only notices open them with a plan. */
const LISTAS = {
  '/autorizacoes': () => AutorizacoesBloc,
  '/planosConferencia': () => PlanosConferenciaBloc,
} as const;
type RotaDoAviso = keyof typeof LISTAS;

interface Pagina {
  readonly key: string;
  readonly name: RotaDoAviso;
  readonly params: { readonly idPlano: number };
}

const telas = () => (navegador.isReady() && navegador.getRootState()?.routes) || [];
const ouvirTelas = (aoMudar: () => void) => navegador.addListener('state', aoMudar);
const ehDeAviso = (tela: object | undefined): tela is Pagina => {
  const { name = '', params } = (tela ?? {}) as Partial<Pagina>;
  return name in LISTAS && params !== undefined;
};

/** Opens the screen for a plan, in the place of the one that an earlier notice has opened. */
export function abrirPaginaDoAviso(rota: RotaDoAviso, idPlano: number): void {
  if (ehDeAviso(telas().at(-1))) substituirRota(rota, { idPlano });
  else void abrirPorCima(rota, { idPlano });
}

/** Looks after the screen that a notice has opened, if there is one. */
export function PaginaDoAviso() {
  const pagina = useSyncExternalStore(ouvirTelas, () => telas().findLast(ehDeAviso));
  return pagina && <Vigia key={pagina.key} pagina={pagina} />;
}

/**
 * Closes the screen once people have dealt with its plan. Other notices wait from when people type there until it is
 * closed.
 */
function Vigia({ pagina: { key: chave, name, params } }: { readonly pagina: Pagina }) {
  const notificacoes = useDoEscopo(NotificacoesBloc);
  const naFrente = useSyncExternalStore(ouvirTelas, () => telas().at(-1)?.key === chave);
  const livre = useTelaLivre();
  const [feito, definirFeito] = useState(false);
  const espera = ({ itens }: ListaState<Plano>) => itens.some(({ id }) => id === params.idPlano);
  useAoMudar(useDoEscopo<AutorizacoesBloc | PlanosConferenciaBloc>(LISTAS[name]()), (agora, antes) => {
    // If others have dealt with it, the screen says so and stays.
    const aqui = !naFrente || !livre;
    if (aqui && espera(antes) && !espera(agora)) definirFeito(true);
  });
  useEffect(() => {
    if (feito && naFrente && livre) voltar();
  }, [feito, naFrente, livre]);

  const sobreposicoes = useSobreposicoes();
  const aoDigitar = useEffectEvent(() => {
    if (naFrente) notificacoes.enviar({ caso: 'EsperarEvent', espera: true });
  });
  const aoFechar = useEffectEvent(() => {
    // Another screen has taken its place: what was open over it must go, too.
    for (const { rota, fechar } of sobreposicoes) if (rota === chave) fechar();
    notificacoes.enviar({ caso: 'EsperarEvent', espera: false });
  });
  useEffect(() => {
    const parar = ouvirDigitacao(() => aoDigitar());
    return () => {
      parar();
      aoFechar();
    };
  }, []);
  return null;
}
