import { pessoas } from './dados/pessoas';
import { type Backend, iniciarBackend } from './servidor';

const porta = Number(process.env['PORT'] ?? 8080);
const soAqui = Boolean(process.env['LOCAL']);

function apresentar({ endereco, dados }: Backend): void {
  const contas = dados.ler(pessoas).filter(({ idLicenciado }) => idLicenciado === 121);
  const tabela = [
    ['Login', 'Password', 'Name', 'Who'],
    ...contas.map(({ login, senha, nome, quem }) => [login, senha, nome, quem]),
  ];
  const linhas = tabela.map(([login = '', senha = '', nome = '', quem]) =>
    ['', login.padEnd(8), senha.padEnd(8), nome.padEnd(19), quem].join('  '),
  );
  const quemAlcanca = soAqui
    ? 'Only this machine can reach it.'
    : 'Everybody in your network can reach it. To keep it to this machine: LOCAL=1 npm start';
  console.log(`\nQuelvar runs at ${endereco}\n\n${linhas.join('\n')}\n\n${quemAlcanca}\nCtrl+C ends it.`);
}

async function main(): Promise<void> {
  const servidor = await iniciarBackend({ porta, soAqui, app: 'dist/web' });
  apresentar(servidor);
  for (const sinal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(sinal, () => void servidor.fechar());
  }
}

main().catch((erro: NodeJS.ErrnoException) => {
  console.error(
    erro.code === 'EADDRINUSE'
      ? `Port ${porta} is in use. End what runs there, or choose another port: PORT=${porta + 1} npm start`
      : erro,
  );
  process.exitCode = 1;
});
