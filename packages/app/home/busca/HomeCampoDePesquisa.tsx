/*
 * Connects the search bar to two receivers: texts go to the search, and closing goes to the home's
 * events. An empty text resets the search instead of starting one.
 */
import { useState } from 'react';
import { useHomeEventos } from '#/app/home/contexto';
import { EscritaLivre } from '#/base/Escrita';
import { translate } from '#/core/i18n/traducoes';
import type { BuscaUniversalBloc } from '#/features/busca/BuscaUniversalBloc';
import { BarraDePesquisa } from '#/ui/componentes/BarraDePesquisa';

/** The search field that replaces the home's app bar. */
export function HomeCampoDePesquisa({ busca }: { readonly busca: BuscaUniversalBloc }) {
  const { enviar } = useHomeEventos();
  const [escrita] = useState(() => new EscritaLivre());
  const reiniciar = () => busca.enviar({ caso: 'ReiniciarBuscaUniversalEvent' });
  return (
    <BarraDePesquisa
      dica={translate('pesquisar_home')}
      escrita={escrita}
      aoPesquisar={(texto) =>
        texto ? busca.enviar({ caso: 'PesquisarBuscaUniversalEvent', texto }) : reiniciar()
      }
      aoFechar={() => {
        // The search belongs to the caller, so taking the field away wouldn't clear its results.
        reiniciar();
        enviar({ caso: 'FecharPesquisaEvent' });
      }}
    />
  );
}
