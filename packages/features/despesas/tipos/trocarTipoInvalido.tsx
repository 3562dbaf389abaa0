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
}

/** Says that a type of expense can't be used or is missing, and lets people choose one. */
export async function trocarTipoInvalido(
  tipos: TipoDeItemDePlanoBloc,
  { atual, ...motivo }: TipoInvalido,
): Promise<TipoDeItemDePlano | undefined> {
  const titulo = atual ? motivo.titulo : translate('falta_tipo_de_despesa_padrao_titulo');
  const trocar = await mostrar<true>(
    (fechar) => (
      <ModalInformativo
        titulo={titulo}
        imagem="ausencia_de_plano_elegivel"
        acoes={
          <Botao style={estilos.botao} onPress={() => fechar(true)}>
            {atual
              ? `${translate('trocar_tipo_de_despesa')} (${atual.nome})`
              : translate('inserir_tipo_de_despesa_padrao')}
          </Botao>
        }
      >
        {atual ? motivo.descricao : translate('falta_tipo_de_despesa_padrao_descricao')}
      </ModalInformativo>
    ),
    { tipo: 'dialogo', rotulo: titulo },
  );
  return trocar && escolherTipoDeDespesa(tipos, atual);
}

const estilos = StyleSheet.create({ botao: { maxWidth: '100%' } });
