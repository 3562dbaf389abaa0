import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { HeaderModalBottomSheetAndDialog } from './HeaderModalBottomSheetAndDialog';
import { abrirLojaDoApp } from './lojaDoApp';
import { ModalInformativo, TituloDoModal } from './ModalInformativo';

/** Tells that a newer version may cure what just failed, and leads to it. */
export function exibirAvisoDeAppDesatualizado(): void {
  const titulo = translate('seu_aplicativo_pode_estar_desatualizado');
  void mostrar(
    (fechar) => (
      <ModalInformativo
        titulo={titulo}
        imagem="atualizar_agora"
        cabecalho={<HeaderModalBottomSheetAndDialog meio={<TituloDoModal texto={titulo} />} />}
        acoes={
          <Botao
            onPress={() => {
              fechar();
              void abrirLojaDoApp();
            }}
          >
            {translate('verificar_agora')}
          </Botao>
        }
      >
        {translate('explicacao_verificar_atualizacao_app')}
      </ModalInformativo>
    ),
    { tipo: 'dialogo', rotulo: titulo },
  );
}
