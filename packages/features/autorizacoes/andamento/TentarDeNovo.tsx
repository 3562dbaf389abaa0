import { translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';

interface TentarDeNovoProps {
  readonly titulo: string;
  readonly motivo: 'sem_resposta' | 'nao_conferido';
  readonly aoRepetir: () => void;
}

/**
 * Says that it is unknown whether the approval has arrived, or whether the amount is still the same.
 * Trying again checks that first.
 */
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
