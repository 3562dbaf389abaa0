import { ArquivoDeImagem, type Comprovante } from '#/models/despesas';
import { abrirRotacaoDeImagem } from '#/ui/fotos/abrirRotacaoDeImagem';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';

/** Opens a stored receipt. If people turn it, the new picture is saved. */
export const girarComprovante = (bloc: FormularioDespesaBloc, { id, nome }: Comprovante): void =>
  void abrirRotacaoDeImagem({
    url: urlImagemComprovante(id),
    aoConfirmar: (imagem) =>
      bloc.enviar({
        caso: 'SalvarComprovanteDaDespesaEvent',
        foto: new ArquivoDeImagem({ name: nome, imagem }),
      }),
  });
