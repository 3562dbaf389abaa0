import { derrubar } from '#/core/store/quedas/derrubar';

/**
 * Kills processes that write boxes, thousands of times, and checks that no data are lost: `npm run quedas -- 5000`.
 * After a failure it prints the seed with which to repeat it.
 */
async function main(): Promise<void> {
  const vezes = Number(process.argv[2] ?? 2000);
  const semente = Number(process.argv[3] ?? Math.floor(Math.random() * 1e9));
  const partes = Array.from({ length: 8 }, (_, i) =>
    derrubar(Math.ceil(vezes / 8), semente + i * vezes, i % 2 === 1),
  );
  const escritas = (await Promise.all(partes)).reduce((total, parte) => total + parte, 0);
  console.log(`${vezes} kills from seed ${semente}: all ${escritas} acknowledged writes are there.`);
}

main().catch((erro) => {
  console.error(erro);
  process.exit(1);
});
