import { translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';

interface SemRespostaProps {
  readonly titulo: string;
  readonly aoRepetir: () => void;
}

/** It may be approved, and nobody can tell yet. Who tries again hears of it before anything is sent. */
export function SemResposta({ titulo, aoRepetir }: SemRespostaProps) {
  const fechar = useFechar();
  return (
    <ResultadoContainer
      tipo="Alerta"
      titulo={titulo}
      subtitulo={translate('sem_resposta')}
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
