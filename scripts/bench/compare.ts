/**
 * Times two things in turns, so that whatever else the machine does meets both, and tells how many times longer the
 * first one takes. The ratio means the same on any machine.
 */
export async function compare(
  { subject, baseline }: { subject: () => Promise<number>; baseline: () => Promise<number> },
  rounds = 15,
): Promise<string> {
  await subject(); // the first round fills the caches of the machine
  await baseline();
  const pairs: { subject: number; baseline: number }[] = [];
  for (let round = 0; round < rounds; round += 1) {
    const first = round % 2 === 0 ? await subject() : undefined;
    const baselineTime = await baseline();
    pairs.push({ subject: first ?? (await subject()), baseline: baselineTime });
  }
  const ratios = pairs.map((pair) => pair.subject / pair.baseline);
  const [low, middle, high] = [0.25, 0.5, 0.75].map((share) => quantile(ratios, share).toFixed(2));
  const median = (name: 'subject' | 'baseline') =>
    Math.round(
      quantile(
        pairs.map((pair) => pair[name]),
        0.5,
      ),
    );
  return `${middle} times (half of ${rounds} rounds within ${low} to ${high}); ${median('subject')} ms against ${median('baseline')} ms`;
}

function quantile(values: number[], share: number): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.round((sorted.length - 1) * share)] ?? Number.NaN;
}
