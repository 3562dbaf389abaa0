import { podeUsar, registraDespesas } from '#/app/home/casca/direitos';
import { podeCriarPlanos } from '#/features/planos/plano/direitos';
import { type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';

/** The classes of people who book their trips themselves. */
const CLASSES_QUE_RESERVAM = [6, 7];

const SERVICOS = ['Taxi', 'Aereo', 'Carro', 'Hotel', 'Seguro', 'Rodoviario'] as const;

export type ParaAdicionar =
  | 'Despesa'
  | 'Despesa_Offline'
  | 'Despesa_Comprovante_Foto'
  | 'Despesa_Tracking'
  | 'Plano'
  | 'Pagamentos'
  | (typeof SERVICOS)[number]
  | 'Mobilidade';

/** The services that both the user and their company may book. */
function servicosPermitidos({ travel, empresa }: Usuario): readonly ParaAdicionar[] {
  const { servicosPermitidos: daEmpresa } = empresa?.parametros ?? {};
  if (!Array.isArray(daEmpresa) || !CLASSES_QUE_RESERVAM.includes(travel.classeUsuario)) return [];
  return SERVICOS.filter((servico) => travel.servicos.includes(servico) && daEmpresa.includes(servico));
}

/**
 * What the user may add or book. That depends on their permissions and their licensee's settings. Offline, it is only
 * what the device can store.
 */
export function oQuePodeAdicionar(
  usuario: Usuario,
  licenciado: Licenciado | undefined,
  conectado: boolean,
): readonly ParaAdicionar[] {
  const comPerfil = !semPerfilAcesso(usuario);
  const registra = registraDespesas(usuario);
  const noAparelho: readonly (ParaAdicionar | false)[] = [
    comPerfil && registra && (conectado ? 'Despesa' : 'Despesa_Offline'),
    comPerfil && registra && 'Despesa_Comprovante_Foto',
    registra && parametroLicenciadoAtivo(licenciado, 'UsaTrackingKmRodado') && 'Despesa_Tracking',
  ];
  const naRede: readonly (ParaAdicionar | false)[] = [
    comPerfil && podeCriarPlanos(usuario) && 'Plano',
    comPerfil && usuario.expense?.financeiro === true && 'Pagamentos',
    ...servicosPermitidos(usuario),
    // Needs a profile of the user's own; that of the company isn't enough.
    usuario.perfilAcesso !== undefined && podeUsar(usuario, 'go') && 'Mobilidade',
  ];
  return [...noAparelho, ...(conectado ? naRede : [])].filter((tipo) => tipo !== false);
}
