import { EtiquetaColorida } from './EtiquetaColorida';
import { corDoStatus, textoDoStatus } from './status';

/** By the back-end's word for it. */
export const StatusChip = ({ status }: { readonly status: string }) => (
  <EtiquetaColorida texto={textoDoStatus(status)} cor={corDoStatus(status)} />
);
