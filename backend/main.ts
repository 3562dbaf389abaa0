/*
 * Starts the back-end from the command line, prints the accounts one can log in with and closes
 * the server on a signal. The environment sets port and reach, and the argument `dev` leaves out
 * the built app.
 */
import { decolar } from './dados/pedidos';
import { pessoas } from './dados/pessoas';
import { type Backend, iniciarBackend } from './servidor';

const porta = Number(process.env['PORT'] ?? 8080);
/**
 * Any non-empty value counts, even LOCAL=0.
 */
const soAqui = Boolean(process.env['LOCAL']);
/** `npm run dev` serves the app itself, in its present state. The last build would only mislead. */
const aoVivo = process.argv[2] === 'dev';
const comando = aoVivo ? 'npm run dev' : 'npm start';

function apresentar({ endereco, dados }: Backend): void {
  const contas = dados.ler(pessoas).filter(({ idLicenciado }) => idLicenciado === 121);
  const tabela = [
    ['Login', 'Password', 'Name', 'Who'],
    ...contas.map(({ login, senha, nome, quem }) => [login, senha, nome, quem]),
  ];
  // The empty first cell indents each row by the two spaces of the separator.
  const linhas = tabela.map(([login = '', senha = '', nome = '', quem]) =>
    ['', login.padEnd(8), senha.padEnd(8), nome.padEnd(19), quem].join('  '),
  );
  const quemAlcanca = soAqui
    ? 'Only this machine can reach it.'
    : `Everybody in your network can reach it. To keep it to this machine: LOCAL=1 ${comando}`;
  const onde = aoVivo
    ? 'The local back-end is ready. Expo tells where the app runs.'
    : `Quelvar runs at ${endereco}`;
  console.log(`\n${onde}\n\n${linhas.join('\n')}\n\n${quemAlcanca}\nCtrl+C ends it.`);
}

async function main(): Promise<void> {
  const servidor = await iniciarBackend({ porta, soAqui, app: aoVivo ? undefined : 'dist/web' });
  decolar(servidor.dados);
  apresentar(servidor);
  for (const sinal of ['SIGINT', 'SIGTERM'] as const) {
    // After the first signal the handler is gone, so a second Ctrl+C ends the process at once.
    process.once(sinal, () => void servidor.fechar());
  }
}

main().catch((erro: NodeJS.ErrnoException) => {
  console.error(
    erro.code === 'EADDRINUSE'
      ? `Port ${porta} is in use. End what runs there, or choose another port: PORT=${porta + 1} ${comando}`
      : erro,
  );
  // Setting the code instead of calling `process.exit` lets pending output finish.
  process.exitCode = 1;
});
