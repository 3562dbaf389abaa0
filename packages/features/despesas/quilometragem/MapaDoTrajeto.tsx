import { useWindowDimensions } from 'react-native';
import type { Comprovante } from '#/models/despesas';
import { ImagemDeBytes } from '#/ui/avatares/ImagemDeBytes';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';

interface MapaDoTrajetoProps {
  /** The receipt of mileage is a map of the route. */
  readonly comprovante: Comprovante;
  readonly rotulo?: string;
}

export function MapaDoTrajeto({ comprovante, rotulo }: MapaDoTrajetoProps) {
  const { width } = useWindowDimensions();
  return (
    <ImagemDeBytes
      url={urlImagemComprovante(comprovante.id)}
      rotulo={rotulo}
      // Without a height, the picture is whole: a cut one may lack an end of the route.
      largura={Math.min(width, 640)}
    />
  );
}
