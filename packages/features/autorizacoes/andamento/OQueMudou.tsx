import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { diferencas, type Linha } from './diferencas';

interface OQueMudouProps {
  readonly titulo: string;
  readonly antes: readonly Linha[];
  readonly agora: readonly Linha[];
  /** Approves what is there now. */
  readonly aoAutorizar: () => void;
}

/** Says that nothing was approved, since something has changed after people saw it, and what that is. */
export function OQueMudou({ titulo, antes, agora, aoAutorizar }: OQueMudouProps) {
  const fechar = useFechar();
  const mudancas = [diferencas(agora, antes), diferencas(antes, agora)];
  return (
    <ResultadoContainer
      tipo="Alerta"
      titulo={titulo}
      subtitulo={preencherParametros(
        translate('agora_e_antes'),
        mudancas.map((linhas) => linhas.join('\n') || '–'),
      )}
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
