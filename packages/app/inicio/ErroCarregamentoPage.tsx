import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { Botao } from '#/ui/componentes/Botao';
import { BotaoSair } from './BotaoSair';
import { PaginaDeErro } from './PaginaDeErro';

/** Somebody is logged in, but nothing of theirs is on the device and the back-end didn't give it. */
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
