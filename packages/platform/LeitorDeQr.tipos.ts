/** A camera view that fills the space around it and waits for a QR code. */
export interface LeitorDeQrProps {
  /** Called once, with the text of the first code that the camera sees. */
  readonly aoLer: (texto: string) => void;
  readonly aoFalhar: (motivo: 'semPermissao' | 'semCamera') => void;
}
