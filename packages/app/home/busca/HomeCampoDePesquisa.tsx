import { useState } from 'react';
import { useHomeEventos } from '#/app/home/contexto';
import { translate } from '#/core/i18n/traducoes';
import type { BuscaUniversalBloc } from '#/features/busca/BuscaUniversalBloc';
import { BarraDePesquisa } from '#/ui/componentes/BarraDePesquisa';

/** Takes the place of the home's bar while people search. */
export function HomeCampoDePesquisa({ busca }: { readonly busca: BuscaUniversalBloc }) {
  const { enviar } = useHomeEventos();
  const [texto, definirTexto] = useState('');
  const reiniciar = () => busca.enviar({ caso: 'ReiniciarBuscaUniversalEvent' });
  return (
    <BarraDePesquisa
      dica={translate('pesquisar_home')}
      texto={texto}
      aoMudar={(novo) => {
        definirTexto(novo);
        if (novo === '') reiniciar();
      }}
      aoPesquisar={(novo) => busca.enviar({ caso: 'PesquisarBuscaUniversalEvent', texto: novo })}
      aoFechar={() => {
        reiniciar();
        enviar({ caso: 'FecharPesquisaEvent' });
      }}
    />
  );
}
