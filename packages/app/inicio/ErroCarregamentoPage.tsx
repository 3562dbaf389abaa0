import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { Botao } from '#/ui/componentes/Botao';
import { BotaoSair } from './BotaoSair';
import { PaginaDeErro } from './PaginaDeErro';

/** The screen for logged-in people whose data are neither on the device nor could be fetched. */
export function ErroCarregamentoPage() {
  const autenticacao = useDoEscopo(AutenticacaoRepository);
  return (
    <PaginaDeErro texto={translate('falha_carregar_dados')}>
      <Botao mode="contained" onPress={() => autenticacao.informarAutenticado()}>
        {translate('tentar_novamente')}
      </Botao>
      <BotaoSair />
    </PaginaDeErro>
  );
}
