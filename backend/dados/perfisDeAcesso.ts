import type { Registro } from '../nucleo/formas';
import type { Pessoa } from './pessoas';

const DIREITOS = [
  'autorizacao',
  'conferencia',
  'pagamentos',
  'relatorioDespesas',
  'baDespesas',
  'conciliacoes',
  'go',
  'UsaBotaoIrUberNosCardsDoApp',
  'UsaBotaoIr99NosCardsDoApp',
] as const;

/** Something that an access profile can allow. */
export type Direito = (typeof DIREITOS)[number];

const perfil = (id: number, nome: string, ...direitos: readonly Direito[]): Registro<'PerfilDeAcesso'> => ({
  id,
  nome,
  permissoes: DIREITOS.map((recurso, i) => ({
    id: id * 100 + i,
    recurso,
    tipo: direitos.includes(recurso) ? 'Escrita' : 'Leitura',
  })),
});

export const perfisDeAcesso = () => ({
  viajante: perfil(71, 'Viajante', 'go', 'UsaBotaoIrUberNosCardsDoApp', 'UsaBotaoIr99NosCardsDoApp'),
  autorizador: perfil(72, 'Autorizador', 'autorizacao'),
  conferente: perfil(73, 'Conferente', 'conferencia'),
  pagador: perfil(74, 'Pagador', 'pagamentos'),
  controladoria: perfil(75, 'Controladoria', ...DIREITOS),
  agencia: perfil(76, 'Agência'),
  autorizadorDaEnergia: perfil(77, 'Padrão da Tamarindo Energia', 'autorizacao'),
  viajanteDeDespesas: perfil(78, 'Viajante de despesas', 'go'),
});

/**
 * Whether a person may use something. It depends on their own access profile, or on their company's if they have none.
 * If a profile has several entries for it, the first one counts.
 */
export function possuiDireito(usuario: Pessoa, direito: Direito): boolean {
  const { permissoes = [] } = usuario.perfilAcesso ?? usuario.empresa?.perfilAcessoDefault ?? {};
  return permissoes.find(({ recurso }) => recurso === direito)?.tipo === 'Escrita';
}

/** Whether a person sees the plans and orders of their whole company: those do who approve, audit or pay. */
export const acompanha = (usuario: Pessoa, idEmpresa: number | undefined): boolean =>
  usuario.empresa.id === idEmpresa &&
  (['autorizacao', 'conferencia', 'pagamentos'] as const).some((direito) => possuiDireito(usuario, direito));
