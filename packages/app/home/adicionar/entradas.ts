/*
 * Describes the kinds of things that can be added or booked: a colour, two text keys and the
 * action that opens each one. The table is fixed when the module loads, and whatever depends on
 * the user or the screen arrives as an argument when an entry is opened. Some entries lead to a
 * form or screen of the app, others to a web page through `pagina`. Most bookings get their action
 * from `reserva`, which chooses the address by access profile.
 */
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { abrirEstimativasNoApp } from '#/features/assistente_de_viagem/quelvar_go/abrirEstimativasNoApp';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import type { ParaAdicionar } from './oQuePodeAdicionar';

interface Entrada {
  readonly cor: string;
  /**
   * A key, not a text: the table is built once, at loading, and a text translated then would stay
   * in the language of that moment.
   */
  readonly titulo: ChaveDeTraducao;
  readonly descricao: ChaveDeTraducao;
  readonly abrir: (com: AcoesDoMenu) => void;
}

/** What the entries need from the menu. */
interface AcoesDoMenu {
  readonly adicionarDespesaDeComprovante: () => void;
  readonly registrarTrajeto: () => void;
  /** Whether the user has an access profile. People without one book on other web pages. */
  readonly comPerfil: boolean;
  /** Whether flights are searched in the app. The licensee decides that. */
  readonly buscaVoosNoApp: boolean;
}

const { laranja, azul, vermelho, verde } = AppPalette.material;

const pagina = (url: string, titulo: string): void => void abrirRota('/webview', { url, titulo });

/**
 * The first call fixes the service while the table is built; the second runs at the tap, when the
 * profile is known and the title is translated. For `reserva('Hotel', 2, 'hotel')`, the address
 * ends in `servico=Hotel` with a profile and in `TipoServico=2` without one, so name and number
 * must stand for the same service.
 */
const reserva =
  (servico: string, numero: number, nome: ChaveDeTraducao) =>
  ({ comPerfil }: AcoesDoMenu): void =>
    pagina(
      comPerfil
        ? `travel/logon.aspx/?returnUrl=empresa/Selfbooking.aspx&sur=true&servico=${servico}`
        : `Empresa/Selfbooking.aspx?TipoServico=${numero}`,
      `${translate('servico')} - ${translate(nome)}`,
    );

/**
 * Built outside the table because `Aereo` decides at the tap whether to use it.
 */
const reservarVoo = reserva('Aereo', 1, 'aereo');

/** The menu's entries: their texts and what they open. Their icons have the same keys. */
export const entradas: Readonly<Record<ParaAdicionar, Entrada>> = {
  Despesa: {
    cor: laranja,
    titulo: 'opcao_adicionar_despesa',
    descricao: 'descricao_adicionar_despesa',
    abrir: () => void abrirFormularioDeDespesa(),
  },
  Despesa_Offline: {
    cor: laranja,
    titulo: 'opcao_despesa_offline',
    descricao: 'descricao_despesa_offline',
    abrir: () => void abrirFormularioDeDespesa(),
  },
  Despesa_Comprovante_Foto: {
    cor: laranja,
    titulo: 'opcao_adicionar_despesa_comprovante',
    descricao: 'descricao_adicionar_despesa_comprovante',
    // The menu supplies this action because it comes from a React hook, which a plain table can't
    // call.
    abrir: ({ adicionarDespesaDeComprovante }) => adicionarDespesaDeComprovante(),
  },
  Despesa_Tracking: {
    cor: verde,
    titulo: 'opcao_adicionar_despesa_tracking',
    descricao: 'descricao_adicionar_despesa_tracking',
    abrir: ({ registrarTrajeto }) => registrarTrajeto(),
  },
  Plano: {
    cor: azul,
    titulo: 'plano',
    descricao: 'descricao_adicionar_plano',
    abrir: () => void abrirAdicionarPlano(),
  },
  Pagamentos: {
    cor: azul,
    titulo: 'opcao_realizar_pagamentos',
    descricao: 'descricao_realizar_pagamentos',
    abrir: () => pagina('expense.1/#/planos/pagamento', translate('pagamentos')),
  },
  Taxi: {
    cor: azul,
    titulo: 'opcao_adicionar_corrida_de_aplicativo',
    descricao: 'descricao_adicionar_corrida_de_aplicativo',
    abrir: () => pagina('expense.1/#/go', 'Quelvar GO'),
  },
  Aereo: {
    cor: vermelho,
    titulo: 'opcao_adicionar_viagem_aerea',
    descricao: 'descricao_adicionar_viagem_aerea',
    // The app's own search takes precedence: with it, the access profile plays no part.
    abrir: (com) => (com.buscaVoosNoApp ? void abrirRota('/disponibilidade') : reservarVoo(com)),
  },
  Carro: {
    cor: verde,
    titulo: 'opcao_adicionar_aluguel_carro',
    descricao: 'descricao_adicionar_aluguel_carro',
    abrir: reserva('Carro', 3, 'carro'),
  },
  Hotel: {
    cor: laranja,
    titulo: 'opcao_adicionar_reserva_hotel',
    descricao: 'descricao_adicionar_reserva_hotel',
    abrir: reserva('Hotel', 2, 'hotel'),
  },
  Seguro: {
    cor: azul,
    titulo: 'opcao_seguro_viagem',
    descricao: 'descricao_seguro_viagem',
    abrir: reserva('Seguro', 4, 'seguro'),
  },
  Rodoviario: {
    cor: AppPalette.cinzaAzulado,
    titulo: 'opcao_rodoviario',
    descricao: 'descricao_rodoviario',
    abrir: reserva('Rodoviario', 5, 'rodoviario'),
  },
  Mobilidade: {
    cor: laranja,
    titulo: 'opcao_quelvar_go',
    descricao: 'descricao_quelvar_go',
    abrir: () => void abrirEstimativasNoApp(),
  },
};

/**
 * Replaces just the two texts of `Despesa_Tracking` while a drive is running; colour and action
 * stay those of the entry. `as const` keeps the literal types, so `translate` still accepts them
 * as keys.
 */
export const TRAJETO_EM_ANDAMENTO = {
  titulo: 'opcao_adicionar_despesa_tracking_rodando',
  descricao: 'descricao_adicionar_despesa_tracking_rodando',
} as const;
