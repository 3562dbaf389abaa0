/*
 * Shows the audit of one plan as a series of steps. All pages share one bloc: they read its state
 * and send events to it, and this component picks the step to draw from `plano`, `itens` and
 * `idItem`. Without a plan it shows waiting or a failure, without items the closing result, and
 * otherwise the summary plus a page per item.
 */
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { Etapa, Etapas } from '#/ui/dialogos/Etapas';
import { FalhaAoCarregar, ListaEmEspera, SemInternet } from '#/ui/listas/situacoes';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { EscudoDeToques } from '#/ui/sobreposicoes/EscudoDeToques';
import { criarConferenciaItensBloc, textoDaRecusa } from './ConferenciaItensBloc';
import { ItemDaConferenciaPage } from './ItemDaConferenciaPage';
import { ResumoDaConferenciaPage } from './ResumoDaConferenciaPage';
import { precoUnitario } from './valorConferido';

/**
 * The prefix also keeps the order of the pages: bare numeric keys such as '12' would be sorted and
 * put ahead of `resumo` in the object of steps.
 */
const etapaDo = (idItem: number) => `item ${idItem}`;

/** The audit of a plan: its summary, and a page for each item that waits. */
export function ConferenciaPlanoPage({ idPlano }: { readonly idPlano: number }) {
  const bloc = useBlocDaTela((ler) => criarConferenciaItensBloc(ler, idPlano));
  const [{ caso, plano, itens, idItem, recusa }, enviar] = useEstado(bloc);
  const carregar = () => enviar({ caso: 'CarregarConferenciaEvent' });
  useAoAbrir(carregar);
  useMensagens(bloc, { DecisaoSemConexao: ['aviso', 'usuario_sem_internet'] });
  // `caso` matters only while there is no plan. Once the state has one, the steps stay on screen
  // whatever `caso` says.
  if (!plano) {
    return (
      <Etapa titulo={`${translate('plano')} #${idPlano}`}>
        {caso === 'ConferenciaSemConexao' ? (
          <SemInternet aoRepetir={carregar} />
        ) : caso === 'FalhaAoCarregarConferencia' ? (
          <FalhaAoCarregar texto={translate('falha_carregar_conferencias')} aoRepetir={carregar} />
        ) : (
          <ListaEmEspera />
        )}
      </Etapa>
    );
  }
  if (itens.length === 0) {
    return (
      <ResultadoContainer
        // Others may have decided on the last items otherwise than people here wanted to.
        tipo={recusa ? 'Alerta' : 'Sucesso'}
        titulo={translate('mensagem_conferencia_finalizada')}
        subtitulo={recusa ? textoDaRecusa(recusa) : translate('mensagem_conferencia_finalizada_detalhe')}
      />
    );
  }
  // On the summary `idItem` is undefined, so `findIndex` gives -1 and the next step is the first
  // item. With items 7, 8 and 9 and `idItem` 8, the index is 1 and item 9 follows. After the last
  // item this is undefined.
  const proximo = itens[itens.findIndex(({ id }) => id === idItem) + 1];
  // An item has another form once it counts kilometres instead of money.
  const paginas = itens.map((item, posicao) => [
    etapaDo(item.id),
    <ItemDaConferenciaPage
      key={`${item.id} ${precoUnitario(item)}`}
      bloc={bloc}
      idItem={item.id}
      posicao={posicao + 1}
    />,
  ]);
  const voltar = () => enviar({ caso: 'VoltarAoResumoDaConferenciaEvent' });
  return (
    <>
      <Etapas
        etapas={{ resumo: <ResumoDaConferenciaPage bloc={bloc} />, ...Object.fromEntries(paginas) }}
        atual={idItem === undefined ? 'resumo' : etapaDo(idItem)}
        seguinte={proximo && etapaDo(proximo.id)}
        aoVoltar={idItem === undefined ? undefined : voltar}
      />
      {/* Nobody accepts an amount that has changed under their finger. */}
      <EscudoDeToques cena={itens.map(({ valor }) => valor.total).join()} />
    </>
  );
}
