import type { ComponentProps } from 'react';
import { FontAwesome } from './FontAwesome';
import { MaterialIcons } from './MaterialIcons';

/** A character of an icon font. */
export interface Glifo {
  readonly Fonte: typeof MaterialIcons;
  readonly nome: ComponentProps<typeof MaterialIcons>['name'];
  /** The icon's size as a share of its square, chosen so that all icons look equally large. */
  readonly escala: number;
}

const material = (nome: Glifo['nome'], escala = 1): Glifo => ({ Fonte: MaterialIcons, nome, escala });
/** This font leaves no space around its icons, so they are drawn smaller. */
const solido = (nome: ComponentProps<typeof FontAwesome>['name']): Glifo => ({
  Fonte: FontAwesome as unknown as typeof MaterialIcons,
  nome: nome as Glifo['nome'],
  escala: 0.8,
});

/** The icons by the back-end's words for items, services and ways to pay, spelt as the back-end does. */
export const glifos = {
  Plano: solido('list'),
  Pagamentos: solido('list-check'),
  DespesaPorKm: solido('road'),
  PoliticaViolada: solido('exclamation'),
  PoliticaCumprida: solido('check'),
  PoliticaBloqueada: material('close'),
  Servico: solido('bell-concierge'),
  Aereo: solido('plane'),
  Hotel: material('single-bed', 1.25),
  Carro: solido('car'),
  Rodoviario: solido('bus'),
  Taxi: solido('taxi'),
  Seguro: solido('shield-halved'),
  Mobilidade: solido('car-on'),
  Alimentacao: material('restaurant'),
  Escritorio: material('attach-file'),
  Transporte: material('commute'),
  Entretenimento: material('nightlife'),
  Medicamento: material('medical-services'),
  Adiantamento: material('payment'),
  Politicas_Cumpridas: material('check'),
  Despesa_Offline: material('wifi-off'),
  Despesa_Comprovante_Foto: material('camera-alt'),
  Despesa_Comprovante_Galeria: material('collections'),
  Despesa_Tracking: material('location-on'),
  Dinheiro: material('money'),
  BoletoBancario: material('account-balance'),
  CartãoCoportatvio: material('card-travel'),
  CartãoPessoal: material('credit-card'),
  Faturado: material('local-atm'),
  Favorecido: material('person-outline'),
  Usuario: material('person-outline'),
  Solicitante: material('person-add-alt'),
  Tipo: material('category'),
  Empresa: material('business'),
  Passageiros: material('assignment-ind'),
  Prazo: material('fact-check'),
  Calendario: material('event'),
  Travel_Hotel: material('bed'),
  Travel_Aereo: solido('plane'),
  Travel_Carro: solido('car'),
  Travel_Seguro: material('security'),
  Travel_Rodoviario: solido('bus'),
  Travel_Dinheiro: material('payments'),
  Travel_BoletoBancario: material('account-balance'),
  Travel_CartãoCorporativo: material('card-travel'),
  Travel_CartãoPessoal: material('credit-card'),
  Travel_Faturado: material('receipt-long'),
  QRCode: solido('qrcode'),
  Coroa: solido('crown'),
  Trofeu: solido('trophy'),
} as const satisfies Record<string, Glifo>;

const cifrao = solido('dollar-sign');
const porTipo = new Map<string, Glifo>(Object.entries(glifos));

/** The icon for a type. Expenses, and types without an icon, have the dollar sign. */
export const iconePorTipo = (tipo: string): Glifo => porTipo.get(tipo) ?? cifrao;
