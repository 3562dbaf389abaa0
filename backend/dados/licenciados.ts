/*
 * Supplies the licensees 121 and 122 with their settings as lists of keys and values, and the
 * single sign-on that belongs to 121. Accounts refer to these ids through idLicenciado.
 */
import type { Registro } from '../nucleo/formas';

/**
 * Numbers the settings by position: the first list runs from 3101 to 3114, the second starts at
 * 3121. A key inserted in the middle shifts the ids after it, and more than 20 in the first list
 * would run into the second.
 */
const parametros = (valores: Readonly<Record<string, string>>, primeiroId: number) =>
  Object.entries(valores).map(([chave, valor], i) => ({ id: primeiroId + i, chave, valor }));

export const licenciados = (): Registro<'Licenciado'>[] => [
  {
    id: 121,
    nome: 'Grupo Tamarindo',
    nomeCurto: 'tamarindo',
    usaExpense: true,
    parametros: parametros(
      {
        UsaSAML2: 'true',
        UsaRankingQuelvar: 'true',
        UsaTrackingKmRodado: 'true',
        UsaCalculoDeTrajeto: 'true',
        UsaDicasDaPrevisaoDoTempo: 'true',
        UsaDicasDoTrajetoSegmento: 'true',
        UsaDisponibilidadeNoApp: 'true',
        UsaAutorizacaoDePedidosPorTokenNoApp: 'true',
        CriaPlanoAPartirDeUmaDespesa: 'true',
        SolicitaAvaliacaoVuvUrovide: 'true',
        BloqueiaEdicaoDadosPessoaisTelaPerfil: 'false',
        UsaAppCustomizavel: 'false',
        CorPrimariaAppCustomizavel: '#FF0AA349',
        UrlSistemaAlternativo: 'false',
      },
      3101,
    ),
  },
  {
    id: 122,
    nome: 'Tamarindo Despesas',
    nomeCurto: 'tamarindodespesas',
    usaExpense: true,
    parametros: parametros({ UsaTrackingKmRodado: 'true', CriaPlanoAPartirDeUmaDespesa: 'true' }, 3121),
  },
];

export const singleSignOns = (): (Registro<'SingleSignOn'> & { idLicenciado: number })[] => [
  {
    id: 3,
    idLicenciado: 121,
    nome: 'Conta Tamarindo',
    url: 'https://contas.tamarindo.example/saml2',
    issuer: 'https://contas.tamarindo.example',
    samlRequest: '',
  },
];
