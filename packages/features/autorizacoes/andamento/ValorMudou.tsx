import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';

interface ValorMudouProps {
  readonly titulo: string;
  readonly antes: string;
  readonly agora: string;
  /** Approves the new amount. */
  readonly aoAutorizar: () => void;
}

/** Says that nothing was approved, since the amount has changed after people saw it. */
export function ValorMudou({ titulo, antes, agora, aoAutorizar }: ValorMudouProps) {
  const fechar = useFechar();
  return (
    <ResultadoContainer
      tipo="Alerta"
      titulo={titulo}
      subtitulo={preencherParametros(translate('valor_mudou_descricao'), [agora, antes])}
      principal={{
        rotulo: translate('autorizar'),
        aoTocar: () => {
          fechar();
          aoAutorizar();
        },
      }}
    />
  );
}
