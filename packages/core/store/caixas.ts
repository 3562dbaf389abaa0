import { Empresa } from '#/models/empresas';
import { Licenciado } from '#/models/licenciado';
import { Sessao } from '#/models/sessao';
import { caixa } from './LocalStore';

/** Every box of the app. Its name is that of its file: both stay for ever. */

export class SessaoStore extends caixa('token', Sessao, { encrypted: true }) {}

export class LicenciadoStore extends caixa('licenciados', Licenciado, {
  keyOf: ({ id }) => id,
  doAparelho: true,
}) {}

export class EmpresaStore extends caixa('empresas', Empresa, { keyOf: ({ id }) => id, doAparelho: true }) {}
