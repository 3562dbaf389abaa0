const now = () => performance.now();

/** The median of some runs, in milliseconds, after one that warms up. */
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

export async function timed(work: () => unknown): Promise<number> {
  const start = now();
  await work();
  return now() - start;
}

export const median = (times: readonly number[]): number =>
  times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0;

/** Prints our time beside the rival's, as a ratio that says the same on every machine. */
export function compare(what: string, ours: number, rival: string, theirs: number): void {
  const ratio = (ours / theirs).toFixed(2);
  console.log(`${what}: ${ours.toFixed(1)} ms, ${ratio} times ${rival} (${theirs.toFixed(1)} ms)`);
}
