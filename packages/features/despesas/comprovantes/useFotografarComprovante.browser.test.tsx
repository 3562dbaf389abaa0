/*
 * Presses a button that calls the function of useFotografarComprovante, while storing the chosen
 * type fails. The repository reports no type, the mocked chooser returns one, and saving it
 * rejects. The hook must then show a message; it returns before it asks for a picture, so the test
 * needs no camera.
 */
import { fireEvent, screen } from '@testing-library/react';
import { Pressable, Text } from 'react-native';
import { afterEach, test, vi } from 'vitest';
import { Escopo } from '#/base/Escopo';
import { SemEspacoException } from '#/base/falhas';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { TipoDeItemDePlano } from '#/models/politicas';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { useFotografarComprovante } from './useFotografarComprovante';

const refeicao = new TipoDeItemDePlano({ id: 111, nome: 'Refeição', categoria: 'Alimentacao' });
vi.mock('#/features/despesas/tipos/escolherTipoDeDespesa', () => ({
  escolherTipoDeDespesa: async () => refeicao,
}));

function Fotografar() {
  const fotografar = useFotografarComprovante();
  return (
    <Pressable role="button" onPress={() => void fotografar()}>
      <Text>Fotografar</Text>
    </Pressable>
  );
}

afterEach(fecharSobreposicoes);

test('on a full phone, people read that the type for their receipts couldn’t be stored', async () => {
  // Just the two methods that the hook calls: undefined makes it ask for a type, and the rejection
  // leads into its catch.
  const tipos = {
    consultarTipoPadraoDeComprovante: async () => undefined,
    salvarTipoPadraoDeComprovante: () => Promise.reject(new SemEspacoException()),
  } as unknown as TipoDeItemDePlanoRepository;
  // The bloc can be an empty object, since it is only handed on to the mocked chooser.
  const escopo = new Escopo()
    .prover(TipoDeItemDePlanoRepository, () => tipos)
    .prover(TipoDeItemDePlanoBloc, () => ({}) as TipoDeItemDePlanoBloc);
  renderComSobreposicoes(<Fotografar />, escopo);
  fireEvent.click(screen.getByText('Fotografar'));
  // The message comes after several awaits, so findByText waits for it.
  await screen.findByText(/Não conseguimos salvar o tipo de despesa/);
});
