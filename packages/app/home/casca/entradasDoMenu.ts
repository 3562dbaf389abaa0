/*
 * Builds the entries of the menu in the order in which they are shown. Each optional entry is
 * written as a condition followed by the entry, so it turns into false when the condition fails,
 * and the filter at the end takes those out. The conditions come from the licensee's settings,
 * from the rights in direitos, and from whether the user lacks an access profile. Choosing an
 * entry opens either a screen of the app or, through pagina, a web page within it.
 */
import { translate } from '#/core/i18n/traducoes';
import { type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import type { NomeDoIcone } from '#/ui/componentes/icone';
import { abrirRota } from '#/ui/navegacao';
import { aprovaViagens, podeUsar } from './direitos';

export interface EntradaDoMenu {
  readonly rotulo: string;
  readonly icone: NomeDoIcone;
  readonly abrir: () => void;
}

/**
 * An entry that opens a web page in the app. The title serves twice, as the row's label and as the
 * title given to the web screen; url is a relative path.
 */
const pagina = (titulo: string, icone: NomeDoIcone, url: string): EntradaDoMenu => ({
  rotulo: titulo,
  icone,
  abrir: () => void abrirRota('/webview', { url, titulo }),
});

/** The entries of the menu "more". They depend on the user's permissions and the licensee's settings. */
export function entradasDoMenu(usuario: Usuario, licenciado: Licenciado | undefined) {
  const semPerfil = semPerfilAcesso(usuario);
  // Shared by two entries that look alike but open different screens. The const assertion keeps
  // the icon's name a literal type instead of string.
  const autorizacoes = { rotulo: translate('autorizacoes'), icone: 'fact-check' } as const;
  // Agencies' people get agencia/Pedidos.aspx, all others empresa/Pedidos.aspx. The list below
  // replaces only the row's label, so the page itself keeps this title.
  const pedidos = pagina(
    translate('pedidos'),
    'airplane-ticket',
    `${usuario.usuarioAgencia ? 'agencia' : 'empresa'}/Pedidos.aspx`,
  );
  const entradas: readonly (EntradaDoMenu | false)[] = [
    parametroLicenciadoAtivo(licenciado, 'UsaRankingQuelvar') && {
      rotulo: 'Ranking',
      icone: 'emoji-events',
      abrir: () => void abrirRota('/ranking'),
    },
    { rotulo: translate('chat'), icone: 'chat-bubble-outline', abrir: () => void abrirRota('/chats') },
    podeUsar(usuario, 'autorizacao') && { ...autorizacoes, abrir: () => void abrirRota('/autorizacoes') },
    aprovaViagens(usuario) && { ...autorizacoes, abrir: () => void abrirRota('/autorizacoes_travel') },
    semPerfil && { ...pedidos, rotulo: translate('ver_pedidos') },
    podeUsar(usuario, 'conferencia') && {
      rotulo: translate('conferencias'),
      icone: 'playlist-add-check',
      abrir: () => void abrirRota('/planosConferencia'),
    },
    podeUsar(usuario, 'pagamentos') && {
      rotulo: translate('pagamentos'),
      icone: 'payments',
      abrir: () => void abrirRota('/pagamentos'),
    },
    podeUsar(usuario, 'relatorioDespesas') &&
      pagina(translate('relatorio_de_despesas'), 'summarize', 'expense/#/relatorios/?tipo=Despesa'),
    podeUsar(usuario, 'baDespesas') && pagina('BI', 'insights', 'expense.1/#/BI/Despesas'),
    podeUsar(usuario, 'conciliacoes') &&
      pagina(translate('conciliacoes'), 'compare-arrows', 'expense.1/#/conciliacoes'),
  ];
  return entradas.filter((entrada) => entrada !== false);
}
