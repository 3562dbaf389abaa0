import { useAoAbrir, useAoMudar, useDoEscopo } from '#/base/react';
import { BoasVindasBloc } from '#/features/autenticacao/boas_vindas/BoasVindasBloc';
import { BoasVindasPage } from '#/features/autenticacao/boas_vindas/BoasVindasPage';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { lerQrCode } from '#/ui/componentes/lerQrCode';
import { PaginaEmPreparo } from '#/ui/componentes/PaginaEmPreparo';
import { voltar } from '#/ui/navegacao';

/** Screens that are being built: each leaves as soon as its own stands. */

export function LoginPage() {
  const { enviar } = useDoEscopo(UsuarioBloc);
  useAoMudar(useDoEscopo(BoasVindasBloc), (state) => {
    if (state.tipo === 'LicenciadoCarregado') enviar({ ...state, tipo: 'LicenciadoAlteradoEvent' });
  });
  return <BoasVindasPage />;
}

export const HomePage = () => (
  <PaginaEmPreparo titulo="Início" texto="Aqui vai ficar sua agenda de viagens e despesas." />
);
export const PlanosPage = () => (
  <PaginaEmPreparo titulo="Planos" texto="Aqui vão ficar seus planos de despesas." />
);
export const PlanoScreen = () => (
  <PaginaEmPreparo titulo="Plano" texto="Aqui você vai ver um plano com suas despesas." />
);
export const AlterarSenhaPage = () => (
  <PaginaEmPreparo titulo="Alterar senha" texto="Aqui você vai escolher uma nova senha." />
);
export const WebViewPage = () => <PaginaEmPreparo titulo="Site" texto="Aqui vão abrir as páginas do site." />;

export function QrCodeScannerPage() {
  useAoAbrir(async () => voltar(await lerQrCode()));
  return null;
}
