import { translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';

interface TentarDeNovoProps {
  readonly titulo: string;
  readonly motivo: 'sem_resposta' | 'nao_conferido';
  readonly aoRepetir: () => void;
}

/** The back-end couldn't tell whether it is approved already, or still as it was seen. The next try looks first. */
export function TentarDeNovo({ titulo, motivo, aoRepetir }: TentarDeNovoProps) {
  const fechar = useFechar();
  return (
    <ResultadoContainer
      tipo="Alerta"
      titulo={titulo}
      subtitulo={translate(motivo)}
      principal={{
        rotulo: translate('tentar_novamente'),
        aoTocar: () => {
          fechar();
          aoRepetir();
        },
      }}
    />
  );
}
