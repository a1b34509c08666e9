/*
 * Holds the glass shapes and ready-made drawings that the category pictures are put together from.
 * Glass shapes are data, which `glass` in the line kit turns into paths; the other things are
 * finished SVG strings, built once on loading. Nearly all are drawn around x = 0 and stand near
 * the ground, so that `placed` can scale and move them. Strings are painted in order, and many
 * drawings count on a later part hiding the rough end of an earlier one.
 */
import { GROUND } from '../../server/art/bottle-shapes';
import { darker } from '../../server/art/drawing';
import type { GlassShape } from '../../server/art/glassware';
import { filled, line, pale, PALE, TINTS } from './line-kit';

/**
 * The end of a stemmed profile. Each pair is half a width and a height, as glasses are mirrored
 * around x = 0, and the last pair of a row is where it ends. `stem` should match the end of the
 * bowl above it, or the stem gets a step: SNIFTER arrives at 9 and goes on with `foot(9, 88)`.
 */
const foot = (stem: number, half: number): number[][] => [
  [stem, 706],
  [stem, 736, half * 0.5, 744, half, 748],
  [half, GROUND - 2],
];

/**
 * `rim` and `bottom` are half widths; `top` and `surface` are heights counted downwards, so
 * `surface` has to be the larger of the two. SHOT runs from 62 at its rim to 50 just above the
 * ground, then rounds off to 36 on it. `etching` is there for the type alone: `glass` reads only
 * the profile and the drink.
 */
const tumbler = (top: number, rim: number, bottom: number, surface: number): GlassShape => ({
  profile: [
    [rim, top],
    [bottom, GROUND - 14],
    [bottom - 1, GROUND - 4, bottom - 6, GROUND, bottom - 14, GROUND],
  ],
  drink: [surface, GROUND - 26],
  etching: [0, 0],
});

const stemmed = (profile: GlassShape['profile'], drink: [number, number]): GlassShape => ({
  profile,
  drink,
  etching: [0, 0],
});

/**
 * The drink ends at 652, before the bowl has narrowed to the stem at 684.
 */
export const SNIFTER = stemmed(
  [[78, 380], [92, 440, 142, 520, 136, 590], [128, 664, 10, 656, 9, 684], ...foot(9, 88)],
  [560, 652],
);
export const TULIP = stemmed(
  [[46, 430], [50, 480, 76, 540, 66, 592], [54, 640, 8, 630, 7, 662], ...foot(7, 62)],
  [540, 628],
);
export const FLUTE_GLASS = stemmed(
  [[46, 316], [54, 400, 58, 470, 44, 540], [32, 586, 7, 580, 7, 612], ...foot(7, 66)],
  [372, 570],
);
export const MARTINI = stemmed([[132, 430], [9, 570], ...foot(8, 78)], [462, 556]);
/**
 * `glass` starts its shine 34 above the surface: here at 616, which is 12 below the rim.
 */
export const SHOT = tumbler(604, 62, 50, 650);
export const HIGHBALL = tumbler(410, 92, 80, 476);
export const LOW_TUMBLER = tumbler(520, 118, 104, 610);

/**
 * Sets no stroke, so it takes the outline of the group around it.
 */
const circle = (x: number, y: number, radius: number, fill: string): string =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;

/** Half a slice of a citrus fruit, lying on its round side. */
export const wedge = (tint: string): string =>
  filled('M-74 684A74 72 0 0 0 74 684Z', tint) +
  filled('M-56 692A56 52 0 0 0 56 692Z', pale(tint)) +
  line('M0 694V740M-3 694L-34 726M3 694L34 726');

/**
 * The lines reach about 48 from the centre and so stay inside the flesh, whose radius is 50.
 */
export const citrus = (tint: string): string =>
  circle(0, 688, 66, tint) + circle(0, 688, 50, pale(tint)) + line('M0 640V736M-42 664L42 712M-42 712L42 664');

export const apple =
  filled('M0 636C-32 606-98 614-94 682C-90 738-42 768 0 750C42 768 90 738 94 682C98 614 32 606 0 636Z', TINTS.rose) +
  line('M0 636Q-2 606 12 586') +
  filled('M14 612Q34 572 74 582Q60 618 14 612Z', TINTS.green);

/**
 * Rows of four, three, two and one. Neighbours stand 36 apart with a radius of 25, so they
 * overlap, and each lower row covers part of the one above.
 */
export const grapeCluster =
  [
    [-54, 604],
    [-18, 600],
    [18, 600],
    [54, 604],
    [-36, 640],
    [0, 640],
    [36, 640],
    [-18, 680],
    [18, 680],
    [0, 718],
  ]
    .map(([x, y]) => circle(x!, y!, 25, TINTS.red))
    .join('') +
  line('M0 578V546') +
  filled('M4 566Q24 520 72 528Q62 572 4 566Z', TINTS.green);

/**
 * The hoops follow the bulge: at 560 the side stands about 123 from the middle and the hoop 124,
 * at 584 about 127 and 128. Another curve for the body needs other hoops.
 */
export const barrel =
  filled('M-112 520Q-150 638-112 756H112Q150 638 112 520Z', TINTS.brown) +
  line('M-44 520Q-58 638-44 756M44 520Q58 638 44 756') +
  filled('M-124 560H124L128 584H-128ZM-128 692H128L124 716H-124Z', TINTS.grey);

export const keg =
  filled('M-128 330Q-128 306-106 306H106Q128 306 128 330V372H-128Z', TINTS.grey) +
  filled('M-72 326H-24V350H-72ZM24 326H72V350H24Z', '#fff') +
  filled('M-150 392Q-150 372-130 372H130Q150 372 150 392V690Q150 710 130 710H-130Q-150 710-150 690Z') +
  filled('M-158 446H158V470H-158ZM-158 612H158V636H-158Z', TINTS.grey) +
  filled('M-128 710H128V736Q128 756 108 756H-108Q-128 756-128 736Z', TINTS.grey) +
  filled('M-14 306V276H14V306Z', TINTS.gold) +
  line('M-112 496V586');

/**
 * The handle comes first, so that the glass hides its open ends; the foam comes last and covers
 * the rim.
 */
export const beerMug =
  filled('M112 452H166Q216 452 216 506V612Q216 666 166 666H112V626H152Q174 626 174 602V516Q174 492 152 492H112Z') +
  filled('M-132 410H132L124 728Q122 756 94 756H-94Q-122 756-124 728Z') +
  `<path d="M-112 430H112L105 716Q104 736 84 736H-84Q-104 736-105 716Z" fill="${TINTS.gold}" stroke="none"/>` +
  line('M-50 510V680M0 510V680M50 510V680') +
  filled(
    'M-132 452Q-176 440-160 396Q-152 362-116 366Q-100 314-46 330Q-14 290 34 318Q76 296 104 340Q152 336 158 384Q170 440 132 446Q104 490 76 452Q40 478 8 452Q-40 500-72 456Q-104 486-132 452Z',
    '#fff',
  );

/** Lies flat around the point 0, 0, its burning end at the right. */
export const cigar =
  filled('M-220-30H196Q214-30 214 0Q214 30 196 30H-220Q-258 24-258 0Q-258-24-220-30Z', TINTS.brown) +
  filled('M196-30Q214-30 214 0Q214 30 196 30H172V-30Z', TINTS.grey) +
  filled('M-132-34H-64V34H-132Z', TINTS.gold) +
  line('M-20-8Q50 4 130-8');

/**
 * Rises from the point 0, 0 rather than standing on the ground, so callers move it with a plain
 * `translate`.
 */
export const smoke = line('M0 0C-40-44 38-70 0-120C-28-160 24-182 8-222');

/**
 * The front of the box, painted after the cigars, hides them below 566.
 */
export const cigarBox =
  [-126, -42, 42, 126]
    .map(
      (x) =>
        `<g transform="translate(${x} 0)">${filled('M-36 640V420Q-34 378 0 378Q34 378 36 420V640Z', TINTS.brown)}${filled('M-38 470H38V520H-38Z', TINTS.gold)}</g>`,
    )
    .join('') +
  filled('M-196 566H196V756H-196Z', pale(TINTS.brown)) +
  line('M-196 602H196') +
  filled('M-76 634H76V722H-76Z', '#fff') +
  line('M-40 666H40M-22 692H22');

export const cigarettePack =
  [-64, -16, 32]
    .map((x, index) => {
      // Tops lie at 330, 366 and 402. The last gold end thus stops at 464, just above the pack's
      // edge at 470.
      const top = 330 + index * 36;
      return (
        filled(`M${x} 520V${top}H${x + 40}V520Z`, '#fff') +
        filled(`M${x} ${top}H${x + 40}V${top + 62}H${x}Z`, TINTS.gold)
      );
    })
    .join('') +
  filled('M-122 470H122V744Q122 756 110 756H-110Q-122 756-122 744Z') +
  filled('M-122 560H122V676H-122Z', TINTS.rose) +
  line('M-122 500H122');

/**
 * The bowl's middle is at -142. Placed at 310 with scale 1.12 it comes to about 151, which is why
 * the smoke in the tobacco picture starts at 150; move both together.
 */
export const pipe =
  filled('M-212 560H-72L-84 700Q-90 756-142 756Q-194 756-200 700Z', TINTS.brown) +
  filled('M-222 536H-62V566H-222Z', darker(TINTS.brown, 0.1)) +
  filled('M-86 690Q-20 700 40 620Q96 540 204 540V572Q118 574 70 644Q6 738-98 734Z', TINTS.grey);

/**
 * Both flames start from the same point, -24 426, the white one inside the gold.
 */
export const lighter =
  filled('M-92 530H92V738Q92 756 74 756H-74Q-92 756-92 738Z', TINTS.grey) +
  filled('M-78 446H30V530H-78Z') +
  line('M-50 470V504M-24 470V504M2 470V504') +
  filled('M38 474A26 26 0 1 1 90 474A26 26 0 1 1 38 474Z', TINTS.brown) +
  filled('M-24 426C-88 372-44 330-26 256C20 308 52 370-24 426Z', TINTS.gold) +
  filled('M-24 426C-50 398-30 372-22 346C-2 374 8 400-24 426Z', '#fff') +
  line('M-58 570V690');

/**
 * The seams end where the outline turns, at 380 and 706, and have to move with it.
 */
export const chipsBag =
  filled('M-150 330H150L138 380Q166 560 142 706L150 756H-150L-142 706Q-166 560-138 380Z', TINTS.gold) +
  line('M-138 380H138M-142 706H142') +
  filled('M-92 556C-92 466 92 466 92 556C92 636-92 636-92 556Z', '#fff') +
  filled('M-52 560C-50 508 46 504 52 546C30 592-30 596-52 560Z', TINTS.amber);

export const nuts =
  filled('M-44 718C-50 676 0 676 4 706C40 692 66 744 26 754C-4 762-40 756-44 718Z', TINTS.brown) +
  line('M4 706Q-6 722 4 736');

/**
 * The lid is painted after the straw and hides its lower end.
 */
export const cup =
  line('M30 330L58 196L110 176') +
  filled('M-128 376H128L104 736Q102 756 82 756H-82Q-102 756-104 736Z', TINTS.rose) +
  filled('M-118 470H118L109 610H-109Z', '#fff') +
  filled('M-146 344Q-146 328-130 328H130Q146 328 146 344V380H-146Z') +
  `<g stroke="none">${circle(-44, 540, 17, TINTS.rose)}${circle(8, 566, 12, TINTS.rose)}${circle(48, 526, 15, TINTS.rose)}</g>`;

export const sakeFlask =
  filled(
    'M-52 330H52Q44 372 36 408Q40 446 96 496Q128 540 122 640L106 756H-106L-122 640Q-128 540-96 496Q-40 446-36 408Q-44 372-52 330Z',
    TINTS.blue,
  ) +
  filled('M-36 408Q0 420 36 408Q40 446 74 476Q0 498-74 476Q-40 446-36 408Z') +
  line('M-60 640Q-30 610 0 640Q30 670 60 640');

export const sakeCup =
  filled('M-66 672H66Q62 738 34 744V756H-34V744Q-62 738-66 672Z', TINTS.blue) + line('M-64 694H64');

/**
 * Between 460 and 728 the sides are straight, so the label can be a plain rectangle of the same
 * width.
 */
export const waterBottle =
  filled('M-34 176H34V224H-34Z', TINTS.blue) +
  filled(
    'M-28 224H28Q32 268 78 300Q98 318 98 356V420L88 440L98 460V728Q98 756 70 756H-70Q-98 756-98 728V460L-88 440L-98 420V356Q-98 318-78 300Q-32 268-28 224Z',
  ) +
  filled('M-98 492H98V650H-98Z', TINTS.blue) +
  filled('M0 516C30 556 38 572 38 590A38 38 0 0 1-38 590C-38 572-30 556 0 516Z', '#fff') +
  line('M-60 690H60M-60 718H60');

/**
 * Fits LOW_TUMBLER, whose drink begins at 610: the first cube rises 28 above it, the second lies
 * below.
 */
export const iceCubes =
  filled('M-62 600L-8 582L12 634L-42 654Z', '#fff') + filled('M14 640L62 614L88 660L40 688Z', '#fff');

/**
 * The stick passes through 8, 466, the olive's centre.
 */
export const olive = line('M-70 396L46 500') + circle(8, 466, 22, TINTS.green);

/**
 * Goes before HIGHBALL in the string, whose pale fill then hides all of it below the rim.
 */
export const straw = line('M30 700L74 330L120 310');

/** A parcel: any product at all. */
export const parcel =
  filled('M-170 470L0 420L170 470V700L0 756L-170 700Z', PALE) +
  filled('M-170 470L0 520L170 470L0 420Z', '#fff') +
  line('M0 520V756') +
  filled('M-102 450L68 500V566L102 555V490L-68 440Z', TINTS.grey) +
  line('M-130 640L-64 660M-130 668L-88 681');
