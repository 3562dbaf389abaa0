/*
 * Works out for one user the finished entries for adding and booking, with colour, translated
 * texts and action. The candidates form two groups: what the device can take by itself, and what
 * needs the network. Each candidate is an entry or `false`, so the order in the arrays is the
 * order of the result, and the last step removes the gaps. Texts and addresses are settled while
 * the function runs, so a change of user, connection or drive needs a new call.
 */
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';

interface EntradaParaAdicionar {
  /** The key of its icon. */
  readonly tipo: string;
  readonly cor: string;
  /**
   * Already translated, unlike the keys in `RESERVAS`.
   */
  readonly titulo: string;
  readonly descricao: string;
  readonly abrir: () => void;
}

/** The lowest and the highest class of people who book their trips themselves. */
const CLASSES_QUE_RESERVAM = [6, 7];

const { laranja, azul, vermelho, verde } = AppPalette.material;

/** With their numbers on the booking page. */
const RESERVAS = [
  [1, 'Aereo', vermelho, 'opcao_adicionar_viagem_aerea', 'descricao_adicionar_viagem_aerea', 'aereo'],
  [3, 'Carro', verde, 'opcao_adicionar_aluguel_carro', 'descricao_adicionar_aluguel_carro', 'carro'],
  [2, 'Hotel', laranja, 'opcao_adicionar_reserva_hotel', 'descricao_adicionar_reserva_hotel', 'hotel'],
  [4, 'Seguro', azul, 'opcao_seguro_viagem', 'descricao_seguro_viagem', 'seguro'],
  [5, 'Rodoviario', AppPalette.cinzaAzulado, 'opcao_rodoviario', 'descricao_rodoviario', 'rodoviario'],
] as const satisfies readonly (readonly [
  number,
  string,
  string,
  ChaveDeTraducao,
  ChaveDeTraducao,
  ChaveDeTraducao,
])[];

/**
 * Returns a function, so that building the list opens nothing; the page opens when the entry's
 * `abrir` is called.
 */
const pagina = (url: string, titulo: string) => () => void abrirRota('/webview', { url, titulo });

/** Services that both the person and their company may book. */
function servicosPermitidos({ travel, empresa }: Usuario): ReadonlySet<string> {
  // The empty object covers a user without a company and a company without parameters: the list is
  // then undefined and the next check turns it into an empty set.
  const { servicosPermitidos: daEmpresa } = empresa?.parametros ?? {};
  // A company without a list permits nothing, rather than everything. People of other classes get
  // nothing either, whatever services they have themselves.
  if (!Array.isArray(daEmpresa) || !CLASSES_QUE_RESERVAM.includes(travel.classeUsuario)) return new Set();
  // The company's values are compared as strings, whatever type they arrive in. With `Taxi` and
  // `Hotel` for the person and `Hotel` and `Carro` for the company, `Hotel` remains.
  return new Set(travel.servicos.filter((servico) => daEmpresa.map(String).includes(servico)));
}

interface OpcoesParaAdicionar {
  /** Without a connection people add what the device keeps for them. */
  readonly conectado: boolean;
  /**
   * Becomes the entry's `abrir` as it is, so it has to work without arguments.
   */
  readonly fotografarComprovante: () => void;
  /** A trip is being recorded. */
  readonly emTrajeto: boolean;
  /** Not every licensee pays by kilometres. */
  readonly registrarTrajeto: false | (() => void);
}

/** What people may add or book, by their rights. */
export function entradasParaAdicionar(
  usuario: Usuario,
  { conectado, fotografarComprovante, emTrajeto, registrarTrajeto }: OpcoesParaAdicionar,
): readonly EntradaParaAdicionar[] {
  const { expense, registraDespesa } = usuario;
  // Without a profile, the entries for expenses and payments disappear. Permitted services remain,
  // but their bookings open at a different address.
  const comPerfil = !semPerfilAcesso(usuario);
  // `financeiro` is enough by itself; a `solicitante` also needs `registraDespesa`. Without
  // `expense` the result is undefined rather than false, hence the comparisons with `true` below,
  // which keep undefined out of the array.
  const registra = expense?.financeiro || (expense?.solicitante && registraDespesa);
  const permitidos = servicosPermitidos(usuario);
  const noAparelho: readonly (EntradaParaAdicionar | false)[] = [
    comPerfil &&
      registra === true && {
        tipo: conectado ? 'Despesa' : 'Despesa_Offline',
        cor: laranja,
        titulo: translate(conectado ? 'opcao_adicionar_despesa' : 'opcao_despesa_offline'),
        descricao: translate(conectado ? 'descricao_adicionar_despesa' : 'descricao_despesa_offline'),
        abrir: () => void abrirFormularioDeDespesa(),
      },
    comPerfil &&
      registra === true && {
        tipo: 'Despesa_Comprovante_Foto',
        cor: laranja,
        titulo: translate('opcao_adicionar_despesa_comprovante'),
        descricao: translate('descricao_adicionar_despesa_comprovante'),
        abrir: fotografarComprovante,
      },
    comPerfil &&
      registra === true &&
      registrarTrajeto && {
        tipo: 'Despesa_Tracking',
        cor: verde,
        titulo: translate(
          emTrajeto ? 'opcao_adicionar_despesa_tracking_rodando' : 'opcao_adicionar_despesa_tracking',
        ),
        descricao: translate(
          emTrajeto ? 'descricao_adicionar_despesa_tracking_rodando' : 'descricao_adicionar_despesa_tracking',
        ),
        abrir: registrarTrajeto,
      },
  ];
  // Built offline as well, but then left out of the result. The bookings follow the order of
  // `RESERVAS`, not their numbers: `Carro` with 3 stands before `Hotel` with 2.
  const naRede: readonly (EntradaParaAdicionar | false)[] = [
    comPerfil &&
      expense?.financeiro === true && {
        tipo: 'Pagamentos',
        cor: azul,
        titulo: translate('opcao_realizar_pagamentos'),
        descricao: translate('descricao_realizar_pagamentos'),
        abrir: pagina('expense.1/#/planos/pagamento', translate('pagamentos')),
      },
    permitidos.has('Taxi') && {
      tipo: 'Taxi',
      cor: azul,
      titulo: translate('opcao_adicionar_corrida_de_aplicativo'),
      descricao: translate('descricao_adicionar_corrida_de_aplicativo'),
      abrir: pagina('expense.1/#/go', 'Quelvar GO'),
    },
    ...RESERVAS.map(
      ([numero, tipo, cor, titulo, descricao, servico]) =>
        permitidos.has(tipo) && {
          tipo,
          cor,
          titulo: translate(titulo),
          descricao: translate(descricao),
          abrir: pagina(
            comPerfil
              ? `travel/logon.aspx/?returnUrl=empresa/Selfbooking.aspx&sur=true&servico=${tipo}`
              : `Empresa/Selfbooking.aspx?TipoServico=${numero}`,
            `${translate('servico')} - ${translate(servico)}`,
          ),
        },
    ),
  ];
  // Entries of the device come first. Someone without any of these rights gets an empty array, not
  // undefined.
  return [...noAparelho, ...(conectado ? naRede : [])].filter((entrada) => entrada !== false);
}
