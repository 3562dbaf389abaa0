/** The median of some runs, in milliseconds, after one that warms up. */
export function time(work: () => unknown, runs = 9): number {
  work();
  const times = Array.from({ length: runs }, () => {
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)] ?? 0;
}

/** Prints our time beside the rival's, as a ratio that says the same on every machine. */
export function compare(what: string, ours: number, rival: string, theirs: number): void {
  const ratio = (ours / theirs).toFixed(2);
  console.log(`${what}: ${ours.toFixed(1)} ms, ${ratio} times ${rival} (${theirs.toFixed(1)} ms)`);
}
