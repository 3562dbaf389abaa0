import { useState } from 'react';
import { useHomeEventos } from '#/app/home/contexto';
import { EscritaLivre } from '#/base/Escrita';
import { useAoEscrever } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { BuscaUniversalBloc } from '#/features/busca/BuscaUniversalBloc';
import { BarraDePesquisa } from '#/ui/componentes/BarraDePesquisa';

/** The search field that replaces the home's app bar. */
export function HomeCampoDePesquisa({ busca }: { readonly busca: BuscaUniversalBloc }) {
  const { enviar } = useHomeEventos();
  const [escrita] = useState(() => new EscritaLivre());
  const reiniciar = () => busca.enviar({ caso: 'ReiniciarBuscaUniversalEvent' });
  useAoEscrever(escrita, (texto) => {
    if (texto === '') reiniciar();
  });
  return (
    <BarraDePesquisa
      dica={translate('pesquisar_home')}
      escrita={escrita}
      aoPesquisar={(novo) => busca.enviar({ caso: 'PesquisarBuscaUniversalEvent', texto: novo })}
      aoFechar={() => {
        reiniciar();
        enviar({ caso: 'FecharPesquisaEvent' });
      }}
    />
  );
}
