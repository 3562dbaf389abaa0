import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { confirmarSaida } from '#/features/autenticacao/sessao/confirmarSaida';
import { Botao } from '#/ui/componentes/Botao';
import { icone } from '#/ui/componentes/icone';

/** A button to log out, for people who are logged in but can't use the app. */
export function BotaoSair() {
  const autenticacao = useDoEscopo(AutenticacaoRepository);
  return (
    <Botao icon={icone('logout')} onPress={() => void confirmarSaida(autenticacao)}>
      {translate('sair_da_conta')}
    </Botao>
  );
}
