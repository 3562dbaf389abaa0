import { XMLBuilder, XMLParser } from 'fast-xml-parser';
import { ehObjeto, type Objeto } from '#/base/leitura';
import { dentroDe } from '#/base/modelo';
import { ajustes } from '#/platform/ajustes';

// These names must be the same as in `models/disponibilidade.ts`, which reads the elements.
const FORMA = { attributeNamePrefix: '@', textNodeName: '$', ignoreAttributes: false };

const escritor = new XMLBuilder({ ...FORMA, format: true, suppressEmptyNode: true });
const leitor = new XMLParser({
  ...FORMA,
  alwaysCreateTextNode: true,
  // Numbers stay texts: "007" must not become 7.
  parseTagValue: false,
  // Needed for letters that are written as numbers, such as "&#227;".
  htmlEntities: true,
});

const ENVELOPES = {
  '1.1': { prefixo: 'soapenv', endereco: 'http://schemas.xmlsoap.org/soap/envelope/' },
  '1.2': { prefixo: 'soap', endereco: 'http://www.w3.org/2003/05/soap-envelope' },
};
export type VersaoDoSoap = keyof typeof ENVELOPES;

export function buildSoapEnvelope(versao: VersaoDoSoap, corpo: Objeto): string {
  const { prefixo, endereco } = ENVELOPES[versao];
  return escritor.build({
    [`${prefixo}:Envelope`]: {
      [`@xmlns:${prefixo}`]: endereco,
      '@xmlns:res': ajustes.esquemaDeReservas,
      [`${prefixo}:Header`]: '',
      [`${prefixo}:Body`]: corpo,
    },
  });
}

/** Reads the result of an operation from an answer of either SOAP version. Gives nothing for any other text. */
export function lerResultado(operacao: string, xml: string): Objeto | undefined {
  try {
    // `trim` is needed because some answers begin with a line break, which must not stand before an XML declaration.
    const envelope = leitor.parse(xml.trim(), true);
    const resultado = dentroDe(
      'soap:Envelope',
      'soap:Body',
      `${operacao}Response`,
      `${operacao}Result`,
    )(envelope);
    return ehObjeto(resultado) ? resultado : undefined;
  } catch {
    return undefined;
  }
}
