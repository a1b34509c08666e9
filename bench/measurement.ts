/** The times of one contender, round by round. */
export type Samples = readonly number[];

export interface Measurement {
  readonly what: string;
  readonly unit: 'ms' | 'µs' | 'kB';
  readonly ours: Samples;
  /** The same thing done by others, in the same rounds. */
  readonly peer?: { readonly name: string; readonly samples: Samples };
  /** What must not be exceeded: the ratio to the peer, or without a peer the value itself. */
  readonly aim?: number;
}

const median = (values: Samples): number => {
  const sorted = values.toSorted((a, b) => a - b);
  const middle = Math.floor(sorted.length / 2);
  return sorted.length % 2 ? sorted[middle]! : (sorted[middle - 1]! + sorted[middle]!) / 2;
};

/** Of each round by itself, since a busy machine slows the contenders of one round alike. */
const ratioOf = ({ ours, peer }: Measurement): number | undefined =>
  peer && median(ours.map((value, round) => value / peer.samples[round]!));

/** On the busiest machine, too, whatever takes longer never ends. */
const LONGEST_MS = 180_000;

/** What is awaited in a page has no end of its own: this names what doesn't come. */
export function inTime<T>(what: string, work: Promise<T>): Promise<T> {
  let timer: NodeJS.Timeout;
  const tooLate = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Error(`No end after ${LONGEST_MS / 1000} seconds: ${what}`)), LONGEST_MS);
  });
  return Promise.race([work, tooLate]).finally(() => clearTimeout(timer));
}

/** One step of a measurement, done by each contender. */
export type Step<K extends string> = Readonly<Record<K, () => Promise<number>>>;

/**
 * Lets the contenders take turns: each round goes through all steps, and each step through all contenders. The first
 * rounds only warm them up.
 */
export async function inTurns<S extends string, K extends string>(
  steps: Readonly<Record<S, Step<K>>>,
  rounds: number,
  warmUps = 2,
): Promise<Record<S, Record<K, number[]>>> {
  const samples = {} as Record<S, Record<K, number[]>>;
  for (let round = -warmUps; round < rounds; round++) {
    for (const [step, contenders] of Object.entries(steps) as [S, Step<K>][]) {
      const entries = Object.entries(contenders) as [K, () => Promise<number>][];
      // The first contender may pay for what all of them need.
      for (const [name, measure] of round % 2 ? entries : entries.toReversed()) {
        const value = await inTime(`${step.trim()}, ${name}`, measure());
        if (round >= 0) ((samples[step] ??= {} as Record<K, number[]>)[name] ??= []).push(value);
      }
    }
  }
  return samples;
}

/** Steps that ours and one peer have done, with the ratios that some of them must keep. */
export const besidePeer = <P extends string>(
  samples: Readonly<Record<string, Readonly<Record<'ours' | P, Samples>>>>,
  peer: P,
  aims: Readonly<Record<string, number>> = {},
): Measurement[] =>
  Object.entries(samples).map(([what, times]) => ({
    what,
    unit: 'ms',
    ours: times.ours,
    peer: { name: peer, samples: times[peer] },
    aim: aims[what],
  }));

const written = (value: number, unit: string): string => `${value.toFixed(value < 100 ? 1 : 0)} ${unit}`;

const COLUMNS = [66, 10, 10, 6] as const;

const row = (what: string, ours: string, peer: string, ratio: string, rest: string): string =>
  [what.padEnd(COLUMNS[0]), ours.padStart(COLUMNS[1]), peer.padStart(COLUMNS[2]), ratio.padStart(COLUMNS[3]), rest]
    .join('  ')
    .trimEnd();

export const HEADING = row('', 'ours', 'peer', 'ratio', 'peer, aim');

export function lineOf(measurement: Measurement): string {
  const { what, unit, ours, peer, aim } = measurement;
  const ratio = ratioOf(measurement);
  const reached = ratio ?? median(ours);
  const verdict =
    aim === undefined ? '' : `${reached <= aim ? 'ok' : 'MISSED'} (at most ${aim}${peer ? '' : ` ${unit}`})`;
  return row(
    what,
    written(median(ours), unit),
    peer ? written(median(peer.samples), unit) : '',
    ratio?.toFixed(2) ?? '',
    [peer?.name, verdict].filter(Boolean).join(', '),
  );
}
