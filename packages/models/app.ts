import { DataHora } from '#/base/DataHora';
import {
  bytes,
  comPadrao,
  dataHora,
  enumerado,
  inteiro,
  lista,
  logico,
  mapa,
  modelo,
  opcional,
  registro,
  texto,
} from '#/base/modelo';
import { Evento } from './assistencia';
import { ArquivoDeImagem } from './despesas';
import { AppStatus, StatusAutenticacao } from './enumeracoes';
import { Licenciado } from './licenciado';
import { Usuario } from './usuarios';

/** Records of the app itself: who uses it, what was fetched, what waits to be sent. */

/** Who uses the app, and whether they are logged in. */
export class EstadoDoApp extends modelo(
  'EstadoDoApp',
  {
    status: enumerado(AppStatus),
    statusAutenticacao: enumerado(StatusAutenticacao),
    licenciado: opcional(registro(() => Licenciado)),
    usuario: opcional(registro(() => Usuario)),
    /** The last access that the back-end knows of. */
    ultimoAcesso: opcional(dataHora()),
  },
  { tipo: 3 },
) {}

/** How far a paged list has been fetched. */
export class PaginaInfo extends modelo(
  'PaginaInfo',
  {
    /** Counts from 1; 0 when nothing was fetched yet. */
    currentPage: inteiro(),
    isFinalPage: logico(),
    /** The id of the last item that came with a page. */
    ultimo: opcional(inteiro()),
    inicio: opcional(dataHora()),
    fim: opcional(dataHora()),
    /** Of the agenda: how many pages were fetched since it began anew, and from how many windows. */
    paginas: comPadrao(inteiro(), 0),
    janelas: comPadrao(inteiro(), 1),
    /** Of the agenda: the events that people see first, so that the others needn't be read for them. */
    primeirosEventos: opcional(lista(() => Evento)),
  },
  { tipo: 4 },
) {}

/** The layout in which this device's store was written. */
export class VersaoDoStorage extends modelo('VersaoDoStorage', { versao: texto() }, { tipo: 15 }) {}

export class Idioma extends modelo(
  'Idioma',
  { codigo: texto(), nome: texto(), nomeNativo: texto() },
  { tipo: 35 },
) {}

/** One text in the current language, under its key. */
export class MensagemInternacionalizada extends modelo(
  'MensagemInternacionalizada',
  { key: texto(), mensagem: texto() },
  { tipo: 36 },
) {
  override toJson(): Record<string, unknown> {
    return { [this.key]: this.mensagem };
  }
}

/** The address under which push messages reach the user on this device. */
export class TokenDePush extends modelo(
  'TokenDePush',
  {
    idUsuario: inteiro(),
    token: texto(),
    plataforma: texto(),
    versaoApp: opcional(texto({ json: 'versaoNavegador' })),
  },
  { tipo: 33 },
) {
  override toJson(): Record<string, unknown> {
    return { ...super.toJson(), navegador: 'AppMobile' };
  }
}

/** The device's registration with the token authenticator. */
export class QTokenPin extends modelo(
  'QTokenPin',
  {
    /** The PIN, enciphered with the uuid. */
    value: texto(),
    uuid: texto(),
  },
  { tipo: 28 },
) {}

/** A picture kept for when there is no network. */
export class ImagemEmCache extends modelo('ImagemEmCache', { url: texto(), imagem: bytes() }, { tipo: 52 }) {}

export class LogotipoDoLicenciado extends modelo(
  'LogotipoDoLicenciado',
  {
    idLicenciado: inteiro(),
    logoPadrao: opcional(bytes()),
    logoComFundoTransparente: opcional(bytes()),
    logoBranco: opcional(bytes()),
  },
  { tipo: 104 },
) {}

/** What the user has answered to the prompts that come once, or now and then. */
export class OpcoesMostrarDialogoNovamente extends modelo(
  'OpcoesMostrarDialogoNovamente',
  {
    deveMostrarExplicacaoPermissaoLocalizacaoTracking: comPadrao(logico(), true),
    jaAvaliouApp: comPadrao(logico(), false),
    podePedirParaFinalizarPerfil: comPadrao(logico(), true),
    deveMostrarExplicacaoPermissaoNotificacaoELembretes: comPadrao(logico(), true),
    /** Whether to ask people who type an expense which type their photographed receipts become. */
    deveOferecerTipoPadraoDeComprovante: comPadrao(logico(), true),
    dataUltimaVezQuePediuParaFinalizarPerfil: comPadrao(dataHora({ comparado: false }), DataHora.agora),
    dataUltimaVezQueSugeriuAvaliarApp: comPadrao(dataHora({ comparado: false }), DataHora.agora),
  },
  { tipo: 72 },
) {
  /** Equal if the days are: prompts wait for days, so the time of day doesn't count. */
  override igualA(outro: unknown): boolean {
    return (
      outro instanceof OpcoesMostrarDialogoNovamente &&
      super.igualA(outro) &&
      this.dataUltimaVezQuePediuParaFinalizarPerfil.mesmoDia(
        outro.dataUltimaVezQuePediuParaFinalizarPerfil,
      ) &&
      this.dataUltimaVezQueSugeriuAvaliarApp.mesmoDia(outro.dataUltimaVezQueSugeriuAvaliarApp)
    );
  }
}

/** A push message that came while nobody looked, kept until the app can show it. */
export class MensagemRemotaEmBackground extends modelo(
  'MensagemRemotaEmBackground',
  { id: opcional(texto()), data: mapa() },
  { tipo: 20 },
) {}

/** The person whose data is on the device. */
export class DonoDosDados extends modelo(
  'DonoDosDados',
  {
    /** Each licensee at which this person is known, with their number there. */
    acessos: lista(texto()),
  },
  { tipo: 116 },
) {}

/** The last number that a box of the outbox has given: none is given twice on a device. */
export class UltimoNumero extends modelo(
  'UltimoNumero',
  { caixa: texto(), numero: inteiro() },
  { tipo: 114 },
) {}

/** What the outbox knows of a record that waits, beside the record itself. */
export class NotaDeSaida extends modelo(
  'NotaDeSaida',
  {
    caixa: texto(),
    numero: inteiro(),
    /** Who captured it. */
    dono: texto(),
    /** One text for each version that may have arrived: by it the record is found again at the back-end. */
    enviados: lista(texto()),
    /** When the latest request with it was sent, or broke off. Missing if the back-end has refused it. */
    semRespostaDesde: opcional(dataHora()),
    /** People changed the record after it may have arrived. */
    mudou: logico(),
    /** It isn't sent by itself, but waits until people change it, or send it again. */
    parado: comPadrao(logico(), false),
    /** People deleted the record after it may have arrived: then it must also be deleted at the back-end. */
    removido: comPadrao(logico(), false),
  },
  { tipo: 115 },
) {}

/** What somebody was filling into a form. */
export class Rascunho extends modelo(
  'Rascunho',
  {
    formulario: texto(),
    /** The values by their fields. Once they were only texts. */
    textos: mapa(),
    /** A picture lies in a draft of its own: it would take too long to write it anew with each word. */
    foto: opcional(registro(() => ArquivoDeImagem)),
  },
  { tipo: 119 },
) {}
