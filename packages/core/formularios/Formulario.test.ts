import { beforeEach, expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { textoParaLog } from '#/base/textoParaLog';
import { Usuario } from '#/models/usuarios';
import { Formulario, preenchido } from './Formulario';

interface Viagem {
  readonly motivo: string;
  readonly inicio: DataHora | undefined;
  readonly fim: DataHora | undefined;
  readonly cpf?: string | undefined;
}
const dia = (texto: string) => DataHora.ler(texto);
const VAZIA: Viagem = { motivo: '', inicio: dia('2026-03-05'), fim: undefined };

let viagem: Formulario<Viagem>;
const falhas = () =>
  Object.fromEntries(Object.keys(viagem.campos).map((nome) => [nome, viagem.falha(nome as keyof Viagem)]));
beforeEach(() => {
  viagem = new Formulario<Viagem>(
    {
      motivo: { rotulo: 'motivo', regra: preenchido },
      inicio: { rotulo: 'inicio_vigencia' },
      fim: {
        rotulo: 'fim_vigencia',
        regra: (fim, { inicio }) => (fim && inicio && fim < inicio ? 'campo_invalido' : preenchido(fim)),
      },
      cpf: { rotulo: 'cpf', regra: (cpf) => (cpf && cpf.length !== 11 ? 'campo_invalido' : undefined) },
    },
    VAZIA,
  );
});

test('nothing is wrong until people leave what they typed, and it goes as soon as it is right', () => {
  viagem.deixar();
  viagem.alterar('cpf', '1234');
  expect(falhas()).toEqual({});
  viagem.deixar();
  expect(falhas()).toEqual({ cpf: 'campo_invalido' });
  viagem.alterar('cpf', '12345678901');
  expect(falhas()).toEqual({});
  viagem.alterar('cpf', '1');
  expect(falhas()).toEqual({});
});

test('a check shows all that is wrong and leads to the first of it on the screen’s own order', () => {
  const [motivo, fim] = [{ focus: vi.fn() }, { focus: vi.fn() }];
  viagem.ligar('fim', fim);
  viagem.ligar('motivo', motivo);
  expect(viagem.conferir()).toBe(false);
  expect(falhas()).toEqual({ motivo: 'campo_nao_informado', fim: 'campo_nao_informado' });
  expect([motivo.focus.mock.calls.length, fim.focus.mock.calls.length]).toEqual([1, 0]);

  viagem.alterar('motivo', 'Feira');
  viagem.alterar('fim', dia('2026-03-04'));
  expect(falhas()).toEqual({ fim: 'campo_invalido' });
  // Another field may put it right.
  viagem.alterar('inicio', dia('2026-03-01'));
  expect(falhas()).toEqual({});
  expect(viagem.conferir()).toBe(true);
});

test('a step of a form is checked by itself', () => {
  viagem.alterar('motivo', 'Feira');
  expect([viagem.conferir('motivo', 'cpf'), falhas()]).toEqual([true, {}]);
});

test('what the back-end refuses stands until that value changes, and may be tried again', () => {
  viagem.alterar('motivo', 'Feira');
  viagem.alterar('fim', dia('2026-03-06'));
  viagem.recusar('motivo', 'campo_invalido');
  viagem.alterar('cpf', '12345678901');
  viagem.deixar();
  viagem.conferir('cpf');
  viagem.alterar('cpf', '12345678909');
  expect(falhas()).toEqual({ motivo: 'campo_invalido' });
  expect([viagem.conferir(), falhas()]).toEqual([true, {}]);
  viagem.recusar('motivo', 'campo_invalido');
  viagem.alterar('motivo', 'Feira de vinhos');
  expect(falhas()).toEqual({});
});

test('newer originals leave alone what people have changed', () => {
  viagem.alterar('motivo', 'Feira');
  viagem.atualizar({ ...VAZIA, motivo: 'Visita', fim: dia('2026-03-09') });
  expect(viagem.valores).toMatchObject({ motivo: 'Feira', fim: dia('2026-03-09') });
  expect(viagem.mudancas).toEqual({ motivo: 'Feira' });
  viagem.atualizar(viagem.valores);
  expect(viagem.mudancas).toEqual({});
  viagem.alterar('motivo', '');
  viagem.recomecar();
  expect(viagem.valores.motivo).toBe('Feira');
});

test('a record’s form gives what changed to the record, and nothing to reports', () => {
  const ana = Usuario.fromJson({
    id: 7,
    nome: 'Ana Cabral',
    login: 'ana',
    primeiroNome: 'Ana',
    sobrenome: 'Cabral',
    email: 'ana@tamarindo.test',
    travel: { classeUsuario: 1, tipoUsuario: 'Viajante', servicos: [] },
  });
  const formulario = new Formulario<Pick<Usuario, 'cargo' | 'cpf' | 'email'>>(
    { cargo: { rotulo: 'cargo' }, cpf: { rotulo: 'cpf' }, email: { rotulo: 'email', tipo: 'email' } },
    ana,
  );
  formulario.alterar('cpf', '12345678901');
  // Typed and taken back.
  formulario.alterar('cargo', 'x');
  formulario.alterar('cargo', '');
  expect(ana.copyWith(formulario.mudancas).toJson()).toEqual({ ...ana.toJson(), cpf: '12345678901' });
  expect(textoParaLog({ formulario })).toBe('{formulario: Formulario(mudou: cpf; errado: nada)}');
});

test('the compiler knows the fields and their values', () => {
  // @ts-expect-error: there is no such field
  expect(() => viagem.alterar('motvo', 'Feira')).not.toThrow();
  // @ts-expect-error: a date is no text
  viagem.alterar('inicio', '2026-03-05');
});
