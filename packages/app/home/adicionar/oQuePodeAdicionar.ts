import { podeUsar, registraDespesas } from '#/app/home/casca/direitos';
import { podeCriarPlanos } from '#/features/planos/plano/direitos';
import { type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';

/** The lowest and the highest class of people who book their trips themselves. */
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

/** Services that both the person and their company may book. */
function servicosPermitidos({ travel, empresa }: Usuario): readonly ParaAdicionar[] {
  const { servicosPermitidos: daEmpresa } = empresa?.parametros ?? {};
  if (!Array.isArray(daEmpresa) || !CLASSES_QUE_RESERVAM.includes(travel.classeUsuario)) return [];
  return SERVICOS.filter((servico) => travel.servicos.includes(servico) && daEmpresa.includes(servico));
}

/**
 * What people may add or book, as far as their rights and their licensee's switches go. Without a connection it is
 * what the device keeps for them.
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
    // The company's profile isn't enough here.
    usuario.perfilAcesso !== undefined && podeUsar(usuario, 'go') && 'Mobilidade',
  ];
  return [...noAparelho, ...(conectado ? naRede : [])].filter((tipo) => tipo !== false);
}
