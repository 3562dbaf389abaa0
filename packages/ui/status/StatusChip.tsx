import { EtiquetaColorida } from './EtiquetaColorida';
import { corDoStatus, textoDoStatus } from './status';

/** Shows a status, given the back-end's word for it. */
export const StatusChip = ({ status }: { readonly status: string }) => (
  <EtiquetaColorida texto={textoDoStatus(status)} cor={corDoStatus(status)} />
);
