/*
 * Shows the form's receipt field and opens the choice of a picture. A picture picked for an
 * existing expense is saved at once through the bloc, while for a new expense it waits in the form
 * field `foto`.
 */
import { useEmCurso, useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { CampoQueAbre } from '#/ui/formularios/CampoQueAbre';
import { useCampo } from '#/ui/formularios/useCampo';
import { abrirVisualizadorDeImagem } from '#/ui/fotos/abrirVisualizadorDeImagem';
import { escolherImagem } from '#/ui/fotos/escolherImagem';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';
import { girarComprovante } from './girarComprovante';

/** The receipt in the form of an expense: a new picture, or the one that the back-end has. */
export function ComprovanteDaDespesa({ bloc }: { readonly bloc: FormularioDespesaBloc }) {
  const [{ despesa }, enviar] = useEstado(bloc);
  const salvando = useEmCurso(bloc, ['SalvarComprovanteDaDespesaEvent']);
  const [foto, alterar] = useCampo(bloc.formulario, 'foto');
  // A picture held by the expense itself takes precedence over the receipt on the back-end.
  const guardado = despesa?.imagemComprovante ? undefined : despesa?.comprovante;
  const comComprovante = salvando
    ? preencherParametros(translate('salvando_informacoes'), [translate('comprovante')])
    : translate('comprovante_inserido');

  const escolher = async () => {
    // A new picture opens in the viewer, a stored one through `girarComprovante`. With neither,
    // there is nothing to view.
    const ver = foto
      ? () => void abrirVisualizadorDeImagem({ imagem: foto.imagem })
      : guardado && (() => girarComprovante(bloc, guardado));
    const nova = await escolherImagem({
      usarCameraFrontal: false,
      aoVer: ver,
      aoRemover: foto && (() => alterar(undefined)),
    });
    // Without an expense there is nothing to attach the picture to yet, so returning it to the
    // field is enough.
    if (nova && despesa) enviar({ caso: 'SalvarComprovanteDaDespesaEvent', foto: nova });
    return nova;
  };
  return (
    <CampoQueAbre
      formulario={bloc.formulario}
      nome="foto"
      textoDe={() => comComprovante}
      pedido={guardado ? comComprovante : translate('ausencia_comprovante_inserido')}
      escolher={escolher}
    />
  );
}
