import { type ReactNode, useState } from 'react';
import { origemDaFalha } from '#/base/falhas';
import { useAoAbrir, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { armazemLocal, CaixaEmUsoException } from '#/core/store/Armazem';
import { SessaoStore } from '#/core/store/caixas';
import { checkStorageVersion } from '#/core/store/checkStorageVersion';
import { AindaSemTela } from '#/platform/AindaSemTela';
import { relatorios } from '#/platform/relatorios';
import { Botao } from '#/ui/componentes/Botao';
import { PaginaDeErro } from './PaginaDeErro';

const FALHAS = {
  emUso: 'app_aberto_em_outra_janela',
  falhou: 'falha_abrir_dados_do_aparelho',
} as const;

/**
 * Opens the app's store before anything else is drawn, since everything reads it. If that fails, people can try again.
 */
export function AberturaDoArmazem({ children }: { readonly children: ReactNode }) {
  const armazem = useDoEscopo(armazemLocal);
  const [situacao, definirSituacao] = useState<'abrindo' | 'aberto' | keyof typeof FALHAS>('abrindo');

  async function abrir() {
    try {
      await checkStorageVersion(armazem);
      await new SessaoStore(armazem).fetch();
      definirSituacao('aberto');
    } catch (erro) {
      const emUso = origemDaFalha(erro) instanceof CaixaEmUsoException;
      if (!emUso) relatorios.registrarErro(erro, { motivo: 'abrir armazenamento', fatal: true });
      definirSituacao(emUso ? 'emUso' : 'falhou');
    }
  }
  useAoAbrir(abrir);

  /**
   * Deletes the encrypted data, which can't be read without their key. They can be fetched again.
   * What waits to be sent stays.
   */
  async function sair() {
    await armazem.deleteEncryptedBoxes().catch(() => undefined);
    await abrir();
  }

  if (situacao === 'aberto') return children;
  if (situacao === 'abrindo') return <AindaSemTela />;
  return (
    <PaginaDeErro texto={translate(FALHAS[situacao])}>
      <Botao mode="contained" onPress={abrir}>
        {translate('tentar_novamente')}
      </Botao>
      {situacao === 'falhou' && <Botao onPress={sair}>{translate('sair_da_conta')}</Botao>}
    </PaginaDeErro>
  );
}
