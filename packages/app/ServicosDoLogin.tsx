import { Notificacoes } from '#/features/notificacoes/Notificacoes';
import { LembretesDeVoo } from '#/features/viagens/lembretes/LembretesDeVoo';

/** What runs beside the screens of who is logged in. */
export const ServicosDoLogin = () => (
  <>
    <Notificacoes />
    <LembretesDeVoo />
  </>
);
