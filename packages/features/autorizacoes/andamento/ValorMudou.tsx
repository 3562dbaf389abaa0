import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';

interface ValorMudouProps {
  readonly titulo: string;
  readonly antes: string;
  readonly agora: string;
  /** Asks again, with the new amount. */
  readonly aoAutorizar: () => void;
}

/** Nothing was approved: it asks for another amount by now than the one that was agreed to. */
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
