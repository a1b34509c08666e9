import { n } from './drawing';

/**
 * The right half of a thing that is alike on both sides, from top to bottom: a start point, then lines `[x, y]` and
 * curves `[x1, y1, x2, y2, x, y]`, with x counted from the middle.
 */
export type Profile = [start: [number, number], ...rest: number[][]];

const endOf = (segment: number[]): [number, number] => [segment.at(-2)!, segment.at(-1)!];

const segmentPath = (points: number[]): string => (points.length > 2 ? 'C' : 'L') + points.map(n).join(' ');

const flipped = (points: number[], factor: number): number[] =>
  points.map((value, index) => (index % 2 ? value : value * factor));

/** The profile drawn downwards, `factor` times as far from the middle. */
const downwards = (profile: Profile, factor: number): string =>
  profile
    .slice(1)
    .map((segment) => segmentPath(flipped(segment, factor)))
    .join('');

function upwards(profile: Profile, factor: number): string {
  const parts: string[] = [];
  for (let index = profile.length - 1; index > 0; index--) {
    const segment = profile[index]!;
    const target = endOf(profile[index - 1]!);
    const controls = segment.length > 2 ? [segment[2]!, segment[3]!, segment[0]!, segment[1]!] : [];
    parts.push(segmentPath(flipped([...controls, ...target], factor)));
  }
  return parts.join('');
}

/** Closed path around the whole thing, its middle at x = 0. */
export function outline(profile: Profile): string {
  const [x, y] = profile[0];
  const [bottomX, bottomY] = endOf(profile.at(-1)!);
  return `M${n(x)} ${n(y)}${downwards(profile, 1)}L${n(-bottomX)} ${n(bottomY)}${upwards(profile, -1)}Z`;
}

/** A band that follows the profile between two shares of its width, as light does on glass. */
export function band(profile: Profile, outer: number, inner: number): string {
  const [x, y] = profile[0];
  const [bottomX, bottomY] = endOf(profile.at(-1)!);
  return `M${n(x * outer)} ${n(y)}${downwards(profile, outer)}L${n(bottomX * inner)} ${n(bottomY)}${upwards(profile, inner)}Z`;
}

/** Half the width at a height, close enough to place a label. */
export function halfWidthAt(profile: Profile, y: number): number {
  let [fromX, fromY] = profile[0];
  for (const segment of profile.slice(1)) {
    const [toX, toY] = endOf(segment);
    if (y <= toY) {
      if (segment.length === 2) return fromX + ((toX - fromX) * (y - fromY)) / (toY - fromY || 1);
      return curveXAt([fromX, fromY, ...segment], y);
    }
    [fromX, fromY] = [toX, toY];
  }
  return fromX;
}

function curveXAt(points: number[], y: number): number {
  const at = (share: number, axis: number): number => {
    const rest = 1 - share;
    const weights = [rest ** 3, 3 * rest * rest * share, 3 * rest * share * share, share ** 3];
    return weights.reduce((sum, weight, index) => sum + weight * points[index * 2 + axis]!, 0);
  };
  let [low, high] = [0, 1];
  for (let step = 0; step < 20; step++) {
    const middle = (low + high) / 2;
    if (at(middle, 1) < y) low = middle;
    else high = middle;
  }
  return at(low, 0);
}

/**
 * What is wrapped around the thing between two heights: a label or a foil. Its upper and lower edges sink by `sag` in
 * the middle, as seen from a little above.
 */
export function wrap(profile: Profile, top: number, bottom: number, factor = 1, sag = 5): string {
  const steps = Math.ceil((bottom - top) / 24);
  const side: [number, number][] = [];
  for (let step = 0; step <= steps; step++) {
    const y = top + ((bottom - top) * step) / steps;
    const x = halfWidthAt(profile, y) * factor;
    const isStraight = side.length > 1 && side.slice(-2).every(([before]) => Math.abs(before - x) < 0.2);
    if (isStraight) side.pop();
    side.push([x, y]);
  }
  const right = side.map(([x, y]) => `L${n(x)} ${n(y)}`).join('');
  const left = side
    .reverse()
    .slice(1)
    .map(([x, y]) => `L${n(-x)} ${n(y)}`)
    .join('');
  const [lowX, lowY] = side[0]!;
  const [highX, highY] = side.at(-1)!;
  return (
    `M${n(-highX)} ${n(highY)}Q0 ${n(highY + sag * 2)} ${n(highX)} ${n(highY)}${right}` +
    `Q0 ${n(lowY + sag * 2)} ${n(-lowX)} ${n(lowY)}${left}Z`
  );
}
