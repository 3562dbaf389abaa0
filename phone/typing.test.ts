import { expect } from 'vitest';
import { BOTH, test } from './test';

test.for(BOTH)(
  '%s: what people type over a selected text takes its place, however fast',
  async (system, { newPhone }) => {
    const phone = newPhone(system);
    await phone.open();
    await phone.login('ana');
    await phone.tap('Planos');
    await phone.tap(/Treinamento em Curitiba/);
    await phone.tap('Despesas');
    await phone.tap(/^Táxi aeroporto/);
    await phone.tap('Editar despesa');
    await phone.type('Descrição', 'Café', { replacing: true });
    expect(await phone.text('Descrição')).toBe('Café');
    await phone.tap('Continuar');
    await phone.type('Valor', '4500', { replacing: true });
    expect(await phone.text('Valor')).toBe('45,00');
    phone.keyboard.lateMs = 250;
    await phone.type('Valor', '123456', { replacing: true, everyMs: 70 });
    expect(await phone.text('Valor')).toBe('1.234,56');
  },
);

test.for(BOTH)(
  '%s: the last letters stay if people leave at once and the system ends the app',
  async (system, { newPhone }) => {
    const phone = newPhone(system);
    const addExpense = async () => {
      await phone.open();
      await phone.tap('Adicionar');
      await phone.tap(/Preencha os dados/);
      await phone.tap(/Visita a clientes em Recife/);
    };
    await phone.open();
    await phone.login('ana');
    await addExpense();
    await phone.tap('Agora não');
    await phone.type('Descrição', 'Almoço com', { everyMs: 20, restMs: 0 });
    await phone.leave();
    phone.end();
    await addExpense();
    expect(await phone.text('Descrição')).toBe('Almoço com');
  },
);

test.for(BOTH)(
  '%s: an empty field doesn’t say its name twice, and a filled one still has it',
  async (system, { newPhone }) => {
    const phone = newPhone(system);
    await phone.open();
    await phone.login('ana');
    await phone.tap('Mais');
    await phone.tap('Conversas');
    await phone.tap(/#501/);
    const nome = 'Escreva uma mensagem';
    const heard = async () => {
      const { props } = await phone.field(nome);
      return [props['accessibilityLabel'], props['placeholder']];
    };
    expect(await heard()).toEqual([undefined, nome]);
    await phone.type(nome, 'Oi');
    expect(await heard()).toEqual([nome, nome]);
  },
);
