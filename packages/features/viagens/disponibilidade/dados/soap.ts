import { XMLBuilder, XMLParser } from 'fast-xml-parser';
import { ehObjeto, type Objeto } from '#/base/leitura';
import { dentroDe } from '#/base/modelo';
import { ajustes } from '#/platform/ajustes';

// How the records in `models/disponibilidade.ts` read an element.
const FORMA = { attributeNamePrefix: '@', textNodeName: '$', ignoreAttributes: false };

const escritor = new XMLBuilder({ ...FORMA, format: true, suppressEmptyNode: true });
const leitor = new XMLParser({
  ...FORMA,
  alwaysCreateTextNode: true,
  // Texts stay as they are: "007" is no number.
  parseTagValue: false,
  // Without it "&#227;" is no letter.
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

/** The result of an operation, which comes in an envelope of either version; nothing in any other text. */
export function lerResultado(operacao: string, xml: string): Objeto | undefined {
  try {
    // Nothing may stand before an XML declaration, not even the line break that some answers begin with.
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
