/*
 * Opens a searchable list of companies and resolves with the chosen one. The places to search come
 * from the bloc, so this adds only the texts, the key and the logo of each row.
 */
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { EmpresaRepository } from '#/features/planos/dados/EmpresaRepository';
import type { Empresa } from '#/models/empresas';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';
import type { EmpresasBloc } from './EmpresasBloc';

/** Lets people choose a company. Gives nothing if they close the list. */
export const escolherEmpresa = ({ lugares }: EmpresasBloc, atual?: Empresa): Promise<Empresa | undefined> =>
  escolherPesquisando({
    titulo: translate('pedido_selecao_empresa'),
    dica: translate('pedido_digiticao_empresa'),
    lugares,
    chave: ({ id }) => id,
    textoDe: ({ nome }) => nome,
    detalheDe: ({ razaoSocial }) => razaoSocial,
    figura: (empresa) => <LogotipoDaEmpresa {...empresa} />,
    atual: atual?.id,
  });

/**
 * A component instead of a plain call inside `figura`, because `useDoEscopo` is a hook and may run
 * only while a component renders.
 */
function LogotipoDaEmpresa({ id, nome }: Pick<Empresa, 'id' | 'nome'>) {
  const empresas = useDoEscopo(EmpresaRepository);
  return <FotoUsuario nome={nome} foto={empresas.enderecoDoLogotipo(id)} raio={20} />;
}
