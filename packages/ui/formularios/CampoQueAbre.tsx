import { View } from 'react-native';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { CampoTocavel } from './CampoTocavel';
import { useManterAVista } from './PaginaDeFormulario';
import { rotuloDoCampo, useCampo, useFalha } from './useCampo';

interface CampoQueAbreProps<V extends object, N extends keyof V> {
  readonly formulario: Formulario<V>;
  readonly nome: N;
  readonly textoDe: (valor: NonNullable<V[N]>) => string;
  /** The text of the empty field, which asks for a choice. */
  readonly pedido?: string;
  /** Opens a sheet or a dialog, and gives what people choose there, if anything. */
  readonly escolher: (atual: V[N]) => Promise<V[N] | undefined>;
  readonly aoLimpar?: (() => void) | undefined;
  readonly habilitado?: boolean;
}

/** A field whose value is chosen in a sheet or a dialog: a day, a currency, a plan … */
export function CampoQueAbre<V extends object, N extends keyof V>({
  formulario,
  nome,
  textoDe,
  pedido = translate('escolher'),
  escolher,
  ...tocavel
}: CampoQueAbreProps<V, N>) {
  const [valor, alterar] = useCampo(formulario, nome);
  const falha = useFalha(formulario, nome);
  const abrir = async () => {
    const escolhido = await escolher(valor);
    if (escolhido !== undefined) alterar(escolhido);
  };
  const manterAVista = useManterAVista();
  const ligar = (caixa: View | null) => {
    // Wait a frame, so that the message under the field is in sight, too.
    const mostrar = () =>
      requestAnimationFrame(() => {
        manterAVista(caixa);
        manterAVista(null);
      });
    formulario.ligar(nome, caixa && { focus: mostrar, semTexto: true });
  };
  return (
    <View ref={ligar}>
      <CampoTocavel
        {...tocavel}
        rotulo={rotuloDoCampo(formulario, nome)}
        valor={(valor && textoDe(valor)) || undefined}
        pedido={pedido}
        falha={falha}
        aoTocar={abrir}
      />
    </View>
  );
}
