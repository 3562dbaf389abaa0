import { base64url } from '@scure/base';
import { Escopo } from '#/base/Escopo';
import { donoDaSessao } from '#/core/http/ApiClient';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { comoJpeg, multipart } from '#/core/http/multipart';
import { armazemLocal } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { DespesaComComprovanteDataSource } from '#/features/despesas/dados/DespesaComComprovanteDataSource';
import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import { ArquivoDeImagem } from '#/models/despesas';
import { Sessao } from '#/models/sessao';
import { ArquivosDoNode } from '#/platform/ArquivosDoNode';

/**
 * A run of the app on a phone whose files are in this folder. It photographs so many receipts; with 0,
 * it sends those that wait.
 */
const [folder = '', backend = '', photos = '0'] = process.argv.slice(2);
const PHOTO = 10_000_000;

const key = base64url.encode(new Uint8Array(32).fill(7));
const armazem = armazemEmMemoria({
  arquivos: new ArquivosDoNode(folder),
  segredos: { ler: async () => key, gravar: async () => {}, apagar: async () => {} },
});
const session = new Sessao({ accessToken: '', licenciado: 121, idUsuario: 7 });

/** Sends the photo with `fetch`: Node lacks what phones use. */
class Sender extends DespesaComComprovanteDataSource {
  override async enviarCriarDespesaComComprovante(file: ArquivoDeImagem): Promise<void> {
    const { status } = await fetch(backend, { method: 'POST', ...multipart('file', comoJpeg(file)) });
    if (status !== 200) throw new Error(`${status}`);
  }
}
const client = new ClienteAberto(backend);
const repository = new Escopo()
  .prover(armazemLocal, () => armazem)
  .prover(ClienteAberto, () => client)
  .prover(donoDaSessao, () => ({
    obterSessaoObrigatoria: async () => session,
    reautenticar: async () => session,
    continua: async () => true,
  }))
  .prover(DespesaComComprovanteDataSource, () => new Sender(client))
  .ler(DespesaComprovanteRepository);

let memory = 0;
function look(): void {
  globalThis.gc?.();
  const { heapUsed, external } = process.memoryUsage();
  memory = Math.max(memory, (heapUsed + external) / 1e6);
}

async function main(): Promise<void> {
  // Send one request in any case: the code for that needs memory, too, and must not count for the photos.
  await (await fetch(backend)).text();
  for (let i = 0; i < Number(photos); i++) {
    const imagem = new Uint8Array(PHOTO).fill(i + 3);
    await repository.adicionarComprovanteNoStorage(new ArquivoDeImagem({ name: `photo ${i}`, imagem }));
    // Pause between two photos, as people do.
    await new Promise((passed) => setTimeout(passed));
    look();
  }
  const start = performance.now();
  const waiting = (await repository.consultar()).length;
  const listed = performance.now() - start;
  look();
  const looking = setInterval(look, 20);
  if (!Number(photos)) await repository.sincronizar();
  clearInterval(looking);
  const left = (await repository.consultar()).length;
  console.log(JSON.stringify({ memory, listed, waiting, left }));
}
void main();
