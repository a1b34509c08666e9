/*
 * Settles the colours of labels and of bottles. A usable colour in the spec comes first, and the
 * tables here fill in the rest. Labels start from a matched set of paper, ink and accent, while
 * glass and liquid start from the usual pair for the kind of bottle.
 */
import { colourOr, isDark, lighter, mix, type Drawing } from './drawing';
import type { BottleKind } from './bottle-shapes';
import type { PictureKind, PictureSpec } from './picture-spec';

export interface LabelColours {
  paper: string;
  ink: string;
  accent: string;
}

const QUIET: readonly LabelColours[] = [
  { paper: '#f7f1e3', ink: '#2b2320', accent: '#8c2f2b' },
  { paper: '#fbfaf5', ink: '#1f2a37', accent: '#a97f33' },
  { paper: '#211e20', ink: '#f3e8cf', accent: '#c9a14a' },
  { paper: '#e9ecdf', ink: '#25362b', accent: '#54733f' },
  { paper: '#1f3049', ink: '#f4ead6', accent: '#d0a35c' },
  { paper: '#f3e3d3', ink: '#3b2530', accent: '#a3485a' },
  { paper: '#fffdf7', ink: '#26282c', accent: '#c9573a' },
  { paper: '#efe7d9', ink: '#24393a', accent: '#2f6f6b' },
  { paper: '#56202f', ink: '#f8ebd9', accent: '#dbab6c' },
  { paper: '#f7f3ec', ink: '#1e2b45', accent: '#3d5a8a' },
];

const BRIGHT: readonly LabelColours[] = [
  { paper: '#f4b942', ink: '#1f2b3d', accent: '#d1495b' },
  { paper: '#1f6f78', ink: '#fdf3dc', accent: '#f2a65a' },
  { paper: '#d9523f', ink: '#fff6e4', accent: '#23395b' },
  { paper: '#f6efe0', ink: '#22333b', accent: '#3f8f6b' },
  { paper: '#27354f', ink: '#fbf1dc', accent: '#ef8354' },
];

const BRIGHT_KINDS: readonly PictureKind[] = ['beer-bottle', 'beer-can', 'six-pack', 'soda'];

export function labelColours(drawing: Drawing, spec: PictureSpec): LabelColours {
  const chosen = drawing.choose('label colours', BRIGHT_KINDS.includes(spec.kind) ? BRIGHT : QUIET);
  const paper = colourOr(spec.label, chosen.paper);
  // The ink and accent of a set are matched to its own paper, so another paper replaces both: the
  // ink by a light or dark one, the accent by a mix of ink and paper. A given paper equal to the
  // chosen one keeps the set. An accent in the spec wins in either case.
  const isGivenPaper = paper !== chosen.paper;
  const ink = isGivenPaper ? (isDark(paper) ? '#f8efdc' : '#26201f') : chosen.ink;
  return { paper, ink, accent: colourOr(spec.accent, isGivenPaper ? mix(ink, paper, 0.35) : chosen.accent) };
}

/**
 * Typed as a full Record, so a new BottleKind does not compile until it has a pair here.
 */
const GLASS: Record<BottleKind, readonly [glass: string, liquid: string]> = {
  wine: ['#26382a', '#5b1226'],
  champagne: ['#2c4a2e', '#e8c765'],
  whiskey: ['#e8eeec', '#b5651d'],
  vodka: ['#e3edf0', '#eef5f7'],
  gin: ['#cfe6e4', '#e2f1ef'],
  tequila: ['#e9efe8', '#e3b65a'],
  rum: ['#e8eeec', '#8a3f14'],
  liqueur: ['#eceeea', '#7a2e3b'],
  'beer-bottle': ['#6b3310', '#c9781d'],
  soda: ['#e6f0ee', '#d8652a'],
};

const WINE_GLASS = ['#26382a', '#1f2a24', '#3a3f24', '#2d2a20'];

export function glassColours(
  drawing: Drawing,
  spec: PictureSpec & { kind: BottleKind },
): { glass: string; liquid: string } {
  const [glass, usualLiquid] = GLASS[spec.kind];
  const usualGlass = spec.kind === 'wine' ? drawing.choose('wine glass', WINE_GLASS) : glass;
  // Settled before the glass, because the colour of a wine decides which glass is the default.
  const liquid = colourOr(spec.liquid, usualLiquid);
  // Pale wines are shown off in clear glass.
  const isPaleWine = spec.kind === 'wine' && !isDark(liquid);
  // A glass colour in the spec wins even for a pale wine.
  return { glass: colourOr(spec.glass, isPaleWine ? lighter(liquid, 0.72) : usualGlass), liquid };
}
