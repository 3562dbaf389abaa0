import { StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { Botao } from '#/ui/componentes/Botao';
import { ModalInformativo } from '#/ui/dialogos/ModalInformativo';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { escolherTipoDeDespesa } from './escolherTipoDeDespesa';
import type { TipoDeItemDePlanoBloc } from './TipoDeItemDePlanoBloc';

interface TipoInvalido {
  /** The title, which says why the type can't be used. */
  readonly titulo: string;
  readonly descricao: string;
  /** The type that can't be used; undefined if people haven't chosen one yet. */
  readonly atual: TipoDeItemDePlano | undefined;
  /** Called when people don't want to be asked now. If not given, there is no button for that. */
  readonly aoAdiar?: (() => void) | undefined;
}

/** Says that a type of expense can't be used or is missing, and lets people choose one. */
export async function trocarTipoInvalido(
  tipos: TipoDeItemDePlanoBloc,
  { atual, aoAdiar, ...motivo }: TipoInvalido,
): Promise<TipoDeItemDePlano | undefined> {
  const titulo = atual ? motivo.titulo : translate('falta_tipo_de_despesa_padrao_titulo');
  const resposta = await mostrar<'trocar' | 'adiar'>(
    (fechar) => (
      <ModalInformativo
        titulo={titulo}
        imagem="ausencia_de_plano_elegivel"
        acoes={
          <>
            <Botao style={estilos.botao} onPress={() => fechar('trocar')}>
              {atual
                ? `${translate('trocar_tipo_de_despesa')} (${atual.nome})`
                : translate('inserir_tipo_de_despesa_padrao')}
            </Botao>
            {aoAdiar && <Botao onPress={() => fechar('adiar')}>{translate('agora_nao')}</Botao>}
          </>
        }
      >
        {atual ? motivo.descricao : translate('falta_tipo_de_despesa_padrao_descricao')}
      </ModalInformativo>
    ),
    { tipo: 'dialogo', rotulo: titulo },
  );
  if (resposta === 'trocar') return escolherTipoDeDespesa(tipos, atual);
  if (resposta === 'adiar') aoAdiar?.();
  return undefined;
}

const estilos = StyleSheet.create({ botao: { maxWidth: '100%' } });
