import { type AppException, causaDaExcecao, nomeDoTipo, StoreException } from '#/base/falhas';
import { relatarCamadas } from '#/core/reporting/relatarCamadas';
import { criarAes } from '#/platform/aes';
import { aleatorio } from '#/platform/aleatorio';
import { armazenamentoSeguro } from '#/platform/armazenamentoSeguro';
import { documentos } from '#/platform/arquivos';
import { Armazem, type DescricaoDaCaixa } from './Armazem';
import { boxesWipedOnKeyLoss } from './listasDeCaixas';

function reportStoreFailure(store: DescricaoDaCaixa, erro: AppException): void {
  const area = nomeDoTipo(store);
  const local = { acao: 'abrir box', area, package: '', key: `store_${area}` };
  relatarCamadas(new StoreException({ ...local, cause: causaDaExcecao(erro) }));
}

/**
 * The store of this run of the app. There must be only one: a push message that arrives in the background may find the
 * app running, and then uses the same open boxes.
 */
export const armazemDoApp = new Armazem({
  arquivos: documentos,
  segredos: armazenamentoSeguro,
  aleatorio,
  criarAes,
  cifradas: boxesWipedOnKeyLoss,
  relatar: reportStoreFailure,
});
