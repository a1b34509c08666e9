/*
 * Draws a drinks can as SVG text from one fixed profile. The bare metal comes first, then the lid,
 * the printed sleeve with its label, and finally the light over all of it, so metal and print are
 * shaded alike.
 */
import { GROUND } from './bottle-shapes';
import { darker, type Drawing } from './drawing';
import { SHEEN } from './glass';
import { printLabel } from './labels';
import { FACES } from './lettering';
import { outline, wrap, type Profile } from './outline';
import { labelColours } from './palettes';
import type { PictureSpec } from './picture-spec';

/**
 * The wall is straight from 250 to 716, and the label area of 252 to 706 keeps within it.
 */
export const CAN: Profile = [
  [94, 190],
  [96, 200],
  [100, 218, 119, 226, 119, 250],
  [119, 716],
  [119, 738, 104, 740, 100, GROUND],
];

export function can(drawing: Drawing, spec: PictureSpec): string {
  const colours = labelColours(drawing, spec);
  // The sleeve stops at 226 and 728, so metal stays visible at the neck and the bottom edge.
  const print = wrap(CAN, 226, 728, 1, 4);
  const clip = drawing.define((id) => `<clipPath id="${id}"><path d="${print}"/></clipPath>`);
  const light = drawing.gradient(SHEEN);
  const body = outline(CAN);
  return (
    drawing.groundShadow(0, GROUND - 2, 108) +
    `<path d="${body}" fill="#d5dadd"/>` +
    `<ellipse cy="190" rx="94" ry="9" fill="#eef1f2" stroke="#9aa3a8" stroke-width="3"/>` +
    `<ellipse cy="191" rx="82" ry="5.5" fill="#b4bcc0"/><path d="M-18 190q18-7 36 0q-18 5-36 0" fill="#e6eaec"/>` +
    `<path d="${print}" fill="${colours.paper}"/>` +
    printLabel(drawing, spec, colours, { top: 252, bottom: 706, half: 96, clip }, FACES.sansBold) +
    `<path d="${wrap(CAN, 716, 728, 1, 4)}" fill="${darker(colours.accent, 0.1)}"/>` +
    `<path d="${body}" fill="${light}"/>` +
    `<path d="M-84 262V712" stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".28"/>`
  );
}
