import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { SILENCIO } from '#/core/http/silencio';
import { Carteiro } from '#/core/saida/Carteiro';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { DespesaComprovanteRepository } from '#/features/despesas/dados/DespesaComprovanteRepository';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { ArquivoDeImagem, ValorConvertido } from '#/models/despesas';
import { pessoaPorId } from '../../../backend/dados/pessoas';
import type { Despesa } from '../../../backend/dados/plano';
import { planos } from '../../../backend/dados/planos';
import { aparelhoDeTeste } from './aparelhoDeTeste';

type Aparelho = Awaited<ReturnType<typeof aparelhoDeTeste>>;

const ANA = 7;
const CURITIBA = 132;

/** Something that people do, and the request that takes it to the back-end. */
interface Feito {
  readonly rota: string;
  /** As its screen does it. */
  readonly fazer: (aparelho: Aparelho) => Promise<unknown>;
  /** How often the back-end has it. */
  readonly vezes: (aparelho: Aparelho) => number;
  /** Whether people do it again when it has failed; what waits on the device leaves by itself. */
  readonly repetem?: boolean;
}

const despesas = ({ backend }: Aparelho, ehEla: (despesa: Despesa) => boolean): number =>
  [...backend.dados.ler(planos).values()].flatMap((plano) => plano.despesas).filter(ehEla).length;

/** Whatever is added here is held up by none of the others, and holds up none. */
const FEITOS: Readonly<Record<string, Feito>> = {
  'a typed expense': {
    rota: `POST /api/core.1/expense/planos/${CURITIBA}/processadespesasoffline`,
    fazer: ({ ler }) =>
      ler(DespesaOfflineRepository).salvarDespesaOffline({
        idPlano: CURITIBA,
        nome: 'Café',
        valor: new ValorConvertido({ valorBase: 12.5, total: 12.5 }),
        moeda: 'BRL',
        cambio: 1,
        formaDePagamento: 'Dinheiro',
        data: DataHora.de(2025, 3, 5, 9, 30),
      }),
    vezes: (aparelho) => despesas(aparelho, ({ nome }) => nome === 'Café'),
  },
  'a photographed receipt': {
    rota: 'POST /api/core.1/expense/comprovantes/CriarDespesaComComprovante',
    fazer: ({ ler }) =>
      ler(DespesaComprovanteRepository).adicionarComprovanteNoStorage(
        new ArquivoDeImagem({ name: 'nota', imagem: new Uint8Array(99) }),
      ),
    vezes: (aparelho) => despesas(aparelho, ({ comprovante }) => comprovante?.nome === 'nota.jpeg'),
  },
  'a recorded trip': {
    rota: 'POST /api/core.1/tracking/NovaDespesaPorTracking',
    fazer: async ({ ler }) => {
      const trajetos = ler(TrackingRepository);
      const inicio = { dataInicial: DataHora.de(2025, 3, 5, 8), enderecoInicial: 'Rua das Mangabeiras' };
      const { idDespesaOffline } = await trajetos.criarDespesaPorKm(inicio, () => undefined);
      await trajetos.concluirDespesaPorKm(idDespesaOffline);
    },
    vezes: (aparelho) => despesas(aparelho, ({ origem }) => origem?.endereco === 'Rua das Mangabeiras'),
  },
  'a change of the profile': {
    rota: `PATCH /api/core.1/usuarios/${ANA}`,
    fazer: async ({ ler }) => {
      const usuarios = ler(UsuarioRepository);
      await usuarios.consultarPeloId(ANA);
      await usuarios.alterar((usuario) => usuario.copyWith({ cargo: 'Astronauta' }));
    },
    vezes: ({ backend }) => Number(pessoaPorId(backend.dados)(ANA).cargo === 'Astronauta'),
    repetem: true,
  },
};

const chegou = (aparelho: Aparelho, { vezes }: Feito) =>
  vi.waitFor(() => expect(vezes(aparelho)).toBe(1), { timeout: 5000 });

/** All that isn't in this request: it arrives, and lists are fetched. */
async function fazerTudoMais(aparelho: Aparelho, calado?: Feito): Promise<void> {
  for (const feito of Object.values(FEITOS)) {
    if (feito === calado) continue;
    await feito.fazer(aparelho);
    await chegou(aparelho, feito);
  }
  await aparelho.ler(PlanoRepository).sincronizar(ANA);
}

/** Ana's phone. Time passes as it does, and can be moved on. */
async function preparar() {
  const aparelho = await aparelhoDeTeste('ana');
  aparelho.ler(Carteiro);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  return aparelho;
}

const recebeu = ({ backend }: Aparelho, rota: string) =>
  vi.waitFor(() => expect(backend.requests.map(({ method, path }) => `${method} ${path}`)).toContain(rota));

test.each(
  Object.entries(FEITOS).flatMap(([nome, feito]) => [
    [nome, 'is lost in', 'hold', feito] as const,
    [nome, 'arrives through', 'holdAfterStoring', feito] as const,
  ]),
)(
  '%s that %s a silent request holds up nothing else, and is there once afterwards',
  async (_, __, calar, feito) => {
    const aparelho = await preparar();
    aparelho.backend[calar](feito.rota);
    const fim = feito.fazer(aparelho).catch(() => feito.repetem);
    await recebeu(aparelho, feito.rota);
    await fazerTudoMais(aparelho, feito);

    await vi.advanceTimersByTimeAsync(SILENCIO.envio);
    if ((await fim) === true) await feito.fazer(aparelho);
    await aparelho.ler(Carteiro).enviar();
    await chegou(aparelho, feito);
  },
);

test('an expired session whose new login gets no answer holds everything up no longer than that', async () => {
  const aparelho = await preparar();
  const rota = 'POST /api/core.1/acesso';
  aparelho.backend.expireTokens();
  aparelho.backend.requests.length = 0;
  aparelho.backend.hold(rota);
  const tudo = fazerTudoMais(aparelho);
  await recebeu(aparelho, rota);
  await vi.advanceTimersByTimeAsync(SILENCIO.login);
  await tudo;
});
