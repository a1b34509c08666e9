import type * as Answers from '../../src/core/rest/answers';
import { ASSETS } from '../assets';

/** The shelves of the main chain, with the word by which its search knows each. */
export const SHELVES = [
  ['Wine', 'wine'],
  ['Spirits', 'spirits'],
  ['Beer & Cider', 'beer'],
  ['Gifts', 'gifts'],
] as const;

/** Their signs, two in a line on a phone and all in one elsewhere. */
export const shelfSigns = (lead: (title: string, view: string) => Answers.ActionRecord): Answers.NodeRecord[] =>
  SHELVES.map(([title, view]) => ({
    type: 'image',
    params: {
      id: `shelf-${view}`,
      title,
      image_url: `${ASSETS}/pictures/banners/shelf-${view}-phone.svg`,
      desktop_image_url: `${ASSETS}/pictures/banners/shelf-${view}.svg`,
      dimensions_hash: { width: 240, height: 100 },
      desktop_dimensions_hash: { width: 400, height: 136 },
      width: 'calc(50% - 8px)',
      desktop_width: 'calc(25% - 8px)',
      border_radius: '14px',
    },
    actions: [lead(title, view)],
  }));
