import { base64urlnopad } from '@scure/base';
import { juntar } from '#/base/juntar';
import type { ArquivoDeImagem } from '#/models/despesas';
import { aleatorio } from '#/platform/aleatorio';

export interface ArquivoParaEnviar {
  readonly nome: string;
  /** The type, such as "image/jpeg". */
  readonly tipoDeConteudo: string;
  readonly bytes: Uint8Array;
}

/** The file name of an uploaded picture. */
export const nomeDoJpeg = ({ name }: ArquivoDeImagem): string => `${name}.jpeg`;

/** A picture in the form in which it is uploaded. */
export const comoJpeg = (imagem: ArquivoDeImagem): ArquivoParaEnviar => ({
  nome: nomeDoJpeg(imagem),
  tipoDeConteudo: 'image/jpeg',
  bytes: imagem.imagem,
});

/** Characters that must be escaped in a file name, since they would end it. */
const ESCAPES: Readonly<Record<string, string>> = { '"': '%22', '\r': '%0D', '\n': '%0A' };

/** A form with one file (RFC 7578). It is built here because phones and browsers have different kinds of `FormData`. */
export function multipart(campo: string, { nome, tipoDeConteudo, bytes }: ArquivoParaEnviar) {
  const limite = `quelvar-${base64urlnopad.encode(aleatorio.bytes(18))}`;
  const nomeEscapado = nome.replace(/["\r\n]/g, (letra) => ESCAPES[letra] ?? '');
  const inicio = new TextEncoder().encode(
    `--${limite}\r\ncontent-disposition: form-data; name="${campo}"; filename="${nomeEscapado}"\r\n` +
      `content-type: ${tipoDeConteudo}\r\n\r\n`,
  );
  const fim = new TextEncoder().encode(`\r\n--${limite}--\r\n`);

  const headers = { 'content-type': `multipart/form-data; boundary=${limite}` };
  return { headers, body: juntar([inicio, bytes, fim]) };
}
