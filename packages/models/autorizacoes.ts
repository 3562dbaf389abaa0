import { comPadrao, inteiro, lista, logico, modelo, opcional, real, texto } from '#/base/modelo';
import { UsuarioExpense } from './usuarios';

/** One stage of an approval, with those who can decide in it. */
export class NivelDoFluxo extends modelo('NivelDoFluxo', {
  nivel: inteiro(),
  /** All approvers of this stage are asked, so that people choose none. */
  notificaTodosAutorizadoresDoNivel: opcional(logico()),
  autorizadores: comPadrao(
    lista(() => UsuarioExpense),
    [],
  ),
}) {}

/** The way that one item of a plan takes until it is approved. */
export class FluxoDeAutorizacao extends modelo('FluxoDeAutorizacao', {
  /** The company's own name for the flow; `modoFluxoAutorizacaoDoTexto` gives the member. */
  modoFluxoAutorizacao: texto(),
  niveisDeFluxo: comPadrao(
    lista(() => NivelDoFluxo),
    [],
  ),
  autorizacaoAutomatica: opcional(logico()),
}) {}

/** What an approval covered, for the message that says so. */
export class ResultadoAutorizacaoPlano extends modelo('ResultadoAutorizacaoPlano', {
  valorAutorizado: real(),
  nomePlano: texto(),
  totalItens: inteiro(),
  moeda: texto(),
  favorecidoPlano: texto(),
  /** The word between the plan's name and the beneficiary's: "da" Ana, "do" Bruno. */
  sexo: texto(),
  idPlano: inteiro(),
}) {}
