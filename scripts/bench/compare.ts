/** A line of the bench. A ratio above its limit makes the bench fail. */
export interface Finding {
  text: string;
  ratio?: number;
  limit?: number;
}

/**
 * Measures two things alternately, so that other load on the machine affects both, and returns the ratio of the first
 * to the second. The ratio is comparable between machines.
 */
export async function compare(
  name: string,
  { subject, baseline, limit }: { subject: () => Promise<number>; baseline: () => Promise<number>; limit?: number },
  rounds = 15,
): Promise<Finding> {
  await subject(); // warm-up
  await baseline();
  const pairs: { subject: number; baseline: number }[] = [];
  for (let round = 0; round < rounds; round += 1) {
    // The two are measured in the order written.
    if (round % 2 === 0) pairs.push({ subject: await subject(), baseline: await baseline() });
    else pairs.push({ baseline: await baseline(), subject: await subject() });
  }
  const ratios = pairs.map((pair) => pair.subject / pair.baseline);
  const [low, ratio, high] = [0.25, 0.5, 0.75].map((share) => quantile(ratios, share)) as [number, number, number];
  const median = (side: 'subject' | 'baseline') =>
    Math.round(
      quantile(
        pairs.map((pair) => pair[side]),
        0.5,
      ),
    );
  const spread = `half of ${rounds} rounds within ${low.toFixed(2)} to ${high.toFixed(2)}`;
  const times = `${median('subject')} ms against ${median('baseline')} ms`;
  return { text: `${name}: ${ratio.toFixed(2)} times (${spread}); ${times}`, ratio, limit };
}

function quantile(values: number[], share: number): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.round((sorted.length - 1) * share)] ?? Number.NaN;
}
