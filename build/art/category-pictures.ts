/*
 * Composes one drawing per category as a string of SVG groups. Bottles and glasses get their shape
 * and tint here, other things come ready from `things`, and `placed` scales a thing while its foot
 * stays on the common ground. Later parts of a string cover earlier ones, so in `combo` the bottle
 * at 300 stands in front of those at 150 and 450. The drawing script centres each result by its
 * measured box, so the distances between the `x` values count, not the values themselves.
 */
import {
  APOTHECARY,
  BELL,
  BORDEAUX,
  BURGUNDY,
  CHAMPAGNE,
  FLUTE,
  LONG_NECK,
  ROUND_WHISKEY,
  RUM,
  SODA,
  SQUARE_WHISKEY,
  SQUAT,
  VODKA,
} from '../../server/art/bottle-shapes';
import { CAN } from '../../server/art/can';
import { GLASSES } from '../../server/art/glassware';
import { agave, crown, ear, grapes, peaks, ship, slice, sprig, star } from '../../server/art/motifs';
import { outline, wrap } from '../../server/art/outline';
import { bottle, device, filled, glass, LINE, placed, TINTS } from './line-kit';
import * as things from './things';

/**
 * The glass is drawn second and covers the bottle where they meet. `isTintedGlass` chooses both
 * shape and manner: true takes BURGUNDY and colours the glass itself, with no drink drawn; false
 * takes BORDEAUX in pale glass with the drink showing through. `undefined` holds the place of the
 * motif, so the label stays blank.
 */
const wineAndGlass = (tint: string, isTintedGlass: boolean): string =>
  placed(216, 0.94, bottle(isTintedGlass ? BURGUNDY : BORDEAUX, tint, undefined, isTintedGlass)) +
  placed(410, 0.78, glass(GLASSES.wine, tint));

/**
 * Drawn around x = 0, so that `placed` can set it anywhere. CAN is a profile itself, whereas
 * bottles and glasses carry theirs in `profile`. The order is the layering: body, blue band from
 * 250 to 712, white disc of radius 84, the star on the disc's centre at 480, and last the flat
 * ellipse at 190.
 */
const can =
  filled(outline(CAN)) +
  filled(wrap(CAN, 250, 712, 1, 0), TINTS.blue) +
  filled('M-84 480A84 84 0 1 1 84 480A84 84 0 1 1-84 480Z', '#fff') +
  device(star, 480, 2, LINE) +
  filled('M-94 190A94 12 0 1 0 94 190A94 12 0 1 0-94 190Z');

/**
 * A tint reaches further than the drink: `bottle` also mixes it with the outline colour for the
 * closure, and darkens it for the motif on the label. A changed tint therefore shows in several
 * places of each bottle that uses it.
 */
const { amber, blue, brown, clear, gold, green, red, rose, white } = TINTS;

/** The drawing of each category, by the name that the client asks for. */
export const CATEGORY_PICTURES: Readonly<Record<string, string>> = {
  beer: placed(282, 1.12, things.beerMug),
  blend:
    placed(206, 0.9, bottle(BORDEAUX, red, undefined, true)) +
    placed(394, 0.9, bottle(BORDEAUX, white, undefined, false)),
  bourbon: placed(220, 0.98, bottle(SQUARE_WHISKEY, amber, ear)) + placed(432, 0.78, things.barrel),
  brandy: placed(300, 1.35, glass(things.SNIFTER, amber)),
  can: placed(300, 1, can),
  cider: placed(236, 0.98, bottle(LONG_NECK, green, undefined, true)) + placed(410, 1, things.apple),
  cigar:
    `<g transform="translate(300 520) rotate(-24)">${things.cigar}</g>` +
    `<g transform="translate(506 400)">${things.smoke}</g>`,
  cigarette: placed(300, 1.1, things.cigarettePack),
  cigars: placed(300, 1.12, things.cigarBox),
  cognac: placed(236, 1, bottle(SQUAT, amber, crown)) + placed(452, 0.72, glass(things.SNIFTER, amber)),
  dessert: placed(228, 0.94, bottle(FLUTE, gold)) + placed(400, 1, glass(things.TULIP, gold)),
  fortified: placed(228, 0.98, bottle(RUM, brown, grapes, true)) + placed(428, 0.96, glass(things.TULIP, brown)),
  gin: placed(228, 1, bottle(APOTHECARY, clear, sprig)) + placed(430, 1, things.citrus(green)),
  glassware: placed(190, 1, glass(GLASSES.wine)) + placed(418, 1.05, glass(GLASSES.tumbler)),
  grappa: placed(226, 0.94, bottle(FLUTE, clear, grapes)) + placed(400, 1.05, glass(things.TULIP, clear)),
  keg: placed(300, 1.12, things.keg),
  combo:
    placed(150, 0.86, bottle(BORDEAUX, red, grapes, true)) +
    placed(450, 0.86, bottle(VODKA, clear, peaks)) +
    placed(300, 0.92, bottle(ROUND_WHISKEY, amber, ear)),
  lighter: placed(300, 1.15, things.lighter),
  liqueur: placed(232, 1, bottle(BELL, rose, slice)) + placed(438, 1, glass(things.SHOT, rose)),
  mezcal: placed(250, 1, bottle(SQUAT, white, agave)) + placed(474, 1, glass(things.SHOT, white)),
  mixers:
    placed(206, 0.92, bottle(SODA, clear)) +
    placed(404, 1, things.straw + glass(things.HIGHBALL, clear)) +
    placed(316, 0.8, things.wedge(green)),
  port: placed(228, 0.94, bottle(BORDEAUX, red, ship, true)) + placed(410, 1, glass(things.TULIP, red)),
  product: placed(300, 1.2, things.parcel),
  red: wineAndGlass(red, true),
  rose: wineAndGlass(rose, false),
  rum: placed(236, 1, bottle(RUM, amber, ship)) + placed(450, 0.74, glass(things.LOW_TUMBLER, amber)),
  sake: placed(230, 1.05, things.sakeFlask) + placed(436, 1.05, things.sakeCup),
  scotch: placed(226, 1, bottle(ROUND_WHISKEY, amber, peaks)) + placed(432, 1, glass(things.TULIP, amber)),
  snacks: placed(280, 1.05, things.chipsBag) + placed(478, 1, things.nuts),
  'soft-drinks': placed(300, 1, things.cup),
  sparkling:
    placed(214, 0.96, bottle(CHAMPAGNE, green, crown, true)) + placed(410, 0.94, glass(things.FLUTE_GLASS, gold)),
  spirits: placed(196, 0.94, bottle(VODKA, clear, star)) + placed(400, 0.94, bottle(SQUARE_WHISKEY, amber, crown)),
  tequila: placed(240, 1, bottle(SQUAT, gold, agave)) + placed(462, 0.92, things.wedge(green)),
  tobacco: placed(310, 1.12, things.pipe) + `<g transform="translate(150 480)">${things.smoke}</g>`,
  vermouth:
    placed(212, 0.94, bottle(BORDEAUX, rose, sprig)) + placed(426, 0.96, glass(things.MARTINI, rose) + things.olive),
  vodka: placed(230, 1, bottle(VODKA, blue, star)) + placed(412, 1, glass(things.SHOT, blue)),
  vsop: placed(226, 1, bottle(ROUND_WHISKEY, amber, star)) + placed(444, 0.8, glass(things.SNIFTER, amber)),
  water: placed(300, 1, things.waterBottle),
  whiskey:
    placed(236, 1, bottle(SQUARE_WHISKEY, amber, star)) +
    placed(458, 0.8, glass(things.LOW_TUMBLER, amber) + things.iceCubes),
  white: wineAndGlass(white, false),
  wine: placed(220, 0.96, bottle(BORDEAUX, red, grapes, true)) + placed(410, 1, things.grapeCluster),
};
