import { translate } from '#/core/i18n/traducoes';
import { convidarParaALoja } from './convidarParaALoja';

/** Says that a newer version of the app may solve the problem, and offers to open the store. */
export const exibirAvisoDeAppDesatualizado = (): void =>
  void convidarParaALoja({
    titulo: translate('seu_aplicativo_pode_estar_desatualizado'),
    imagem: 'atualizar_agora',
    texto: translate('explicacao_verificar_atualizacao_app'),
    sim: translate('verificar_agora'),
  });
