import { translate } from '#/core/i18n/traducoes';
import { convidarParaALoja } from './convidarParaALoja';

/** Tells that a newer version may cure what just failed, and leads to it. */
export const exibirAvisoDeAppDesatualizado = (): void =>
  void convidarParaALoja({
    titulo: translate('seu_aplicativo_pode_estar_desatualizado'),
    imagem: 'atualizar_agora',
    texto: translate('explicacao_verificar_atualizacao_app'),
    sim: translate('verificar_agora'),
  });
