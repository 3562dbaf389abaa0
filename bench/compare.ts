const now = () => performance.now();

/** Runs some work several times, after a first run to warm up. Gives the median in milliseconds. */
export function time(work: () => unknown, runs = 9): number {
  work();
  return median(
    Array.from({ length: runs }, () => {
      const start = now();
      work();
      return now() - start;
    }),
  );
}

/**
 * The processor time that some work takes, in milliseconds. It hardly depends on what else runs on the machine. Memory
 * that earlier work has left is released before, so that it isn't counted here. It takes two turns: files close after
 * the first, and only then is what they hold free.
 */
export async function timed(work: () => unknown): Promise<number> {
  for (let i = 0; i < 2; i++) {
    globalThis.gc?.();
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  const start = process.cpuUsage();
  await work();
  const { user, system } = process.cpuUsage(start);
  return (user + system) / 1000;
}

export const median = (times: readonly number[]): number =>
  times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0;

/**
 * The mean of the faster half. Other programs can only make a run slower, so the fast ones are more exact.
 * Use it for very short times.
 */
export function undisturbed(times: readonly number[]): number {
  const faster = times.toSorted((a, b) => a - b).slice(0, Math.ceil(times.length / 2));
  return faster.reduce((sum, time) => sum + time, 0) / faster.length;
}

/** Prints our time, the rival's, and their ratio, which is about the same on every machine. */
export function compare(what: string, ours: number, rival: string, theirs: number): void {
  const ratio = (ours / theirs).toFixed(2);
  console.log(`${what}: ${ours.toFixed(1)} ms, ${ratio} times ${rival} (${theirs.toFixed(1)} ms)`);
}
