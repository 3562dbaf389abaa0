import { useAoAbrir, useBlocDaTela, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { criarFormularioDespesaBloc } from '#/features/despesas/formulario/FormularioDespesaBloc';
import { girarComprovante } from '#/features/despesas/formulario/girarComprovante';
import { useMensagensDoComprovante } from '#/features/despesas/formulario/useMensagensDoComprovante';
import type { Despesa } from '#/models/despesas';
import { Botao } from '#/ui/componentes/Botao';

interface ComprovanteDoItemProps {
  readonly despesa: Despesa;
  readonly idPlano: number;
}

/** Shows the receipt of an expense. If people turn it, that is saved while they go back to the sheet. */
export function ComprovanteDoItem({ despesa, idPlano }: ComprovanteDoItemProps) {
  const bloc = useBlocDaTela((ler) => criarFormularioDespesaBloc(ler, { despesa, idPlano }));
  const [{ despesa: atual = despesa }, enviar] = useEstado(bloc);
  const salvando = useEmCurso(bloc, ['SalvarComprovanteDaDespesaEvent']);
  useMensagensDoComprovante(bloc);
  useAoAbrir(() => enviar({ caso: 'CarregarDespesaDoFormularioEvent' }));
  const abrir = () => {
    if (atual.comprovante && !salvando) girarComprovante(bloc, atual.comprovante);
  };
  return (
    <Botao mode="outlined" loading={salvando} onPress={abrir}>
      {translate('comprovante')}
    </Botao>
  );
}
