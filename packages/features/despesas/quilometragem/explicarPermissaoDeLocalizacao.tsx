/*
 * Composes the title, image and text of the explanation and returns the answer of
 * explicarPermissao unchanged, so that the caller can act on it. The title also opens the sentence
 * in the text.
 */
import { Text } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { fonte } from '#/ui/fontes';
import { explicarPermissao } from '#/ui/permissoes/explicarPermissao';

/** Explains why the app needs the position, before the system asks. */
export function explicarPermissaoDeLocalizacao() {
  const rotulo = translate('quelvar_precisa_da_localizacao_permissao_modal');
  return explicarPermissao({
    imagem: 'localizacao',
    rotulo,
    texto: (
      <Text>
        {`${rotulo} `}
        <Text style={fonte(700)}>{`"${translate('permitir_durante_o_uso')}"`}</Text>
        {` ${translate('para_funcionalidade_tracking')}`}
      </Text>
    ),
  });
}
