/*
 * Runs the form's fields in a real browser, since focus, key presses, layout and computed styles
 * are what is tested. Most tests build a form of four fields with `abrir`, act through the
 * keyboard or the form itself, and then look at the page and at the form's values. The others
 * mount single fields with a form of their own.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { Profiler } from 'react';
import { AccessibilityInfo, Button, View } from 'react-native';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { type Campos, Formulario, preenchido } from '#/core/formularios/Formulario';
import { renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { CampoDoFormulario } from './CampoDoFormulario';
import { PaginaDeFormulario } from './PaginaDeFormulario';
import { useCampo } from './useCampo';

afterEach(cleanup);

interface Pessoa {
  readonly nome: string;
  readonly cargo: string;
  readonly cpf: string;
  readonly email: string;
}
/**
 * `cargo` has no rule and may stay empty. `cpf` keeps digits only, so "123.456" is stored as
 * "123456".
 */
const CAMPOS: Campos<Pessoa> = {
  nome: { rotulo: 'nome', regra: preenchido },
  cargo: { rotulo: 'cargo' },
  cpf: { rotulo: 'cpf', mascara: (_, novo) => novo.replace(/\D/g, ''), regra: preenchido },
  email: { rotulo: 'email', regra: preenchido },
};
const NOMES = ['nome', 'cargo', 'cpf', 'email'] as const;

/**
 * Opens the page with `nome` filled in, which makes `cpf` the first field that fails a check.
 * `desenhados` collects the name of a field each time React draws it.
 */
function abrir(altura = 844) {
  const formulario = new Formulario(CAMPOS, { nome: 'Ana', cargo: '', cpf: '', email: '' });
  const desenhados: string[] = [];
  const enviar = vi.fn();
  const pagina = (alturaDaPagina: number) => (
    <View style={{ height: alturaDaPagina }}>
      <PaginaDeFormulario rodape={null}>
        {NOMES.map((nome) => (
          <Profiler key={nome} id={nome} onRender={(id) => desenhados.push(id)}>
            <CampoDoFormulario
              formulario={formulario}
              nome={nome}
              {...(nome === 'email' && { aoEnviar: enviar })}
            />
          </Profiler>
        ))}
      </PaginaDeFormulario>
    </View>
  );
  const tela = renderComSobreposicoes(pagina(altura));
  return {
    formulario,
    desenhados,
    enviar,
    // Draws the same form at another height, so values and focus survive the change.
    mudarAltura: (nova: number) => tela.atualizar(pagina(nova)),
  };
}
/**
 * Takes the translated label, such as "CPF", not the field's key.
 */
const campo = (nome: string) => screen.getByRole('textbox', { name: nome });

test('typing a letter draws no field anew, and the keyboard alone leads through the form', async () => {
  const { formulario, desenhados, enviar } = abrir();
  await userEvent.click(campo('Cargo'));
  // Emptied in place, because the profilers go on writing to this same array.
  desenhados.length = 0;
  // The first letter does draw the field's frame, as it moves the label up.
  await userEvent.keyboard('D');
  // Wait for this draw before emptying the list again, or it could arrive late and be blamed on
  // the next letters.
  await expect.poll(() => desenhados).toContain('cargo');
  desenhados.length = 0;
  await userEvent.keyboard('iretora');
  expect(desenhados).toEqual([]);
  // No click in between: each Enter has to move the focus, or the texts would end up in the wrong
  // field.
  await userEvent.keyboard('{Enter}123.456{Enter}a@b{Enter}');
  expect(formulario.valores).toEqual({ nome: 'Ana', cargo: 'Diretora', cpf: '123456', email: 'a@b' });
  expect(enviar).toHaveBeenCalledOnce();
});

test('Enter stays in a field that is wrong, so that people can type on', async () => {
  const { formulario, enviar } = abrir();
  enviar.mockImplementation(() => formulario.conferir('email'));
  await userEvent.click(campo('E-mail'));
  await userEvent.keyboard('{Enter}');
  await screen.findByRole('alert');
  // Typed without another click, so the value arrives only if the focus has stayed in the field.
  await userEvent.keyboard('a@b');
  expect(formulario.valores.email).toBe('a@b');
});

/** A button that sends the value that was drawn last. */
function Salvar({ formulario, salvar }: { formulario: Formulario<Pessoa>; salvar: (cpf: string) => void }) {
  const [cpf] = useCampo(formulario, 'cpf');
  return <Button title="Salvar" onPress={() => salvar(cpf)} />;
}

test('a button that is pressed right after a letter sends that letter, too', async () => {
  const formulario = new Formulario(CAMPOS, { nome: '', cargo: '', cpf: '', email: '' });
  const salvar = vi.fn();
  renderComSobreposicoes(
    <>
      <CampoDoFormulario formulario={formulario} nome="cpf" aoEnviar={() => salvar(formulario.valores.cpf)} />
      <Salvar formulario={formulario} salvar={salvar} />
    </>,
  );
  await userEvent.click(campo('CPF'));
  // From here on callbacks for the next frame don't run, so the button can't owe its value to a
  // draw that waits for one.
  vi.stubGlobal('requestAnimationFrame', () => 0);
  onTestFinished(() => void vi.unstubAllGlobals());
  await userEvent.keyboard('12x{Enter}3.');
  await userEvent.click(screen.getByText('Salvar'));
  // The first value is read from the form on Enter, the second is the one `Salvar` was last drawn
  // with. The mask has dropped the "x" and the dot.
  expect(salvar.mock.calls).toEqual([['12'], ['123']]);
});

test('sending leads to the first wrong field, and only that one is read out; corrected ones show no message', async () => {
  const anunciar = vi.spyOn(AccessibilityInfo, 'announceForAccessibility');
  const { formulario } = abrir();
  expect(formulario.conferir()).toBe(false);
  await waitFor(() => expect(document.activeElement).toBe(campo('CPF')));
  // Both wrong fields show the message, but just one of them has the role of an alert. Two alerts
  // would be read out over each other.
  expect(screen.getAllByText('Preencha este campo')).toHaveLength(2);
  expect(screen.getAllByRole('alert').map(({ textContent }) => textContent)).toEqual(['Preencha este campo']);
  // The set lets the same message be announced more than once, but no other text.
  await waitFor(() => expect(new Set(anunciar.mock.calls.flat())).toEqual(new Set(['Preencha este campo'])));
  // The second field isn't read out at once, so it must be marked invalid and linked to its
  // message for people who reach it later.
  for (const nome of ['CPF', 'E-mail']) {
    const descricao = document.getElementById(campo(nome).getAttribute('aria-describedby') ?? '');
    expect([campo(nome).ariaInvalid, descricao?.textContent]).toEqual(['true', 'Preencha este campo']);
  }
  // Goes to the CPF field, which the failed check has focused.
  await userEvent.keyboard('1');
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
  expect(campo('CPF').ariaInvalid).toBeNull();
});

test('the field in use stays in sight when the keyboard opens', async () => {
  const { mudarAltura } = abrir();
  await userEvent.click(campo('E-mail'));
  // The page shrinks from 844 to 200, as it does when a keyboard takes up the space below.
  mudarAltura(200);
  await waitFor(() => {
    const { top, bottom } = campo('E-mail').getBoundingClientRect();
    expect([top >= 0, bottom <= 200]).toEqual([true, true]);
  });
});

test('the hint of a filled field is its name, since Android reads nothing else of it, and nobody ever sees that', async () => {
  abrir();
  // A function, so that each poll reads the attributes afresh.
  const dica = () => [campo('Nome').getAttribute('placeholder'), campo('Cargo').getAttribute('placeholder')];
  expect(dica()).toEqual(['Nome', null]);
  // Fully transparent, so the hint can't show through behind the value.
  expect(getComputedStyle(campo('Nome'), '::placeholder').color).toBe('rgba(0, 0, 0, 0)');
  await userEvent.click(campo('Nome'));
  await userEvent.clear(campo('Nome'));
  await userEvent.fill(campo('Cargo'), 'Diretora');
  await expect.poll(dica).toEqual([null, 'Cargo']);
});

test('a label that is too long for its empty field goes on in a second line', () => {
  const formulario = new Formulario<{ senha: string }>(
    { senha: { rotulo: 'confirmar_senha', tipo: 'novaSenha' } },
    { senha: '' },
  );
  renderComSobreposicoes(
    <View style={{ width: 200 }}>
      <CampoDoFormulario formulario={formulario} nome="senha" />
    </View>,
  );
  const rotulo = screen.getByText('Repita a nova senha');
  // Content that is cut off would make the scroll size larger than the client size, in width or in
  // height.
  expect(rotulo.scrollWidth).toBeLessThanOrEqual(rotulo.clientWidth);
  expect(rotulo.scrollHeight).toBeLessThanOrEqual(rotulo.clientHeight);
});

test('the button that shows a password says whose password it shows', async () => {
  const formulario = new Formulario<{ atual: string; nova: string }>(
    {
      atual: { rotulo: 'senha_atual', tipo: 'senhaAtual' },
      nova: { rotulo: 'nova_senha', tipo: 'novaSenha' },
    },
    { atual: '', nova: '' },
  );
  renderComSobreposicoes(
    <>
      <CampoDoFormulario formulario={formulario} nome="atual" />
      <CampoDoFormulario formulario={formulario} nome="nova" />
    </>,
  );
  await userEvent.click(screen.getByRole('button', { name: 'Mostrar: Nova senha' }));
  // `getByRole` throws if nothing matches, so these two lines are the checks. The other password
  // must still be hidden.
  screen.getByRole('button', { name: 'Ocultar: Nova senha' });
  screen.getByRole('button', { name: 'Mostrar: Senha atual' });
});
