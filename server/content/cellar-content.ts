/*
 * Puts together one tree of content for merchants' pages: a vertical list that holds cards, a text
 * block, products, events and deals. The products and events come ready-made from the caller,
 * while the cards are fixed and the deals are made from PROMOTIONS. Each card carries its own
 * action, and the four together cover a text search, a product list, a link and a chain of nested
 * actions.
 */
import type * as Answers from '../../src/core/rest/answers';
import { container, linkTo } from './container';
import { LAID_OUT, PASTED } from './pasted';
import { PROMOTIONS } from './promotions';

/**
 * The title is needed twice: plain in the params, and as markup inside the text. There its
 * ampersand has to be escaped, so "Rum & Coke" becomes "Rum &amp; Coke". The words go in as they
 * are and may therefore hold markup.
 */
const card = (id: string, title: string, words: string, ...actions: Answers.ActionRecord[]): Answers.NodeRecord => ({
  type: 'text',
  params: { id, title, text: `<b>${title.replace('&', '&amp;')} →</b><br>${words}`, width: 50, desktop_width: 25 },
  actions,
});

/** What leads from a merchant's page to the store, one card for each way. */
const CARDS = [
  card('mixed', 'Rum & Coke', 'Everything for the tall glass.', {
    type: 'openProductSearch',
    params: { text: 'rum & coke' },
  }),
  card('reds', 'Winter reds', 'For stews, and for whoever stirs them.', {
    type: 'openProducts',
    params: { title: 'Winter reds & more', query_params: { additional_properties: { style: ['Red'] } } },
  }),
  card('visit', 'Come and taste', 'What we pour this month.', linkTo('/events')),
  card('welcome', 'New here?', 'Take 5% off, and see what people start with.', {
    type: 'performNestedActions',
    params: {
      actions: [
        { type: 'coupon', params: { coupon_name: 'WELCOME5' } },
        { type: 'open_category', params: { title: 'Where to start', query_params: { views: ['wine'] } } },
      ],
    },
  }),
];

/** Content that stands on merchants' pages, with every kind of thing that somebody can click there. */
export const cellarContent = (
  products: readonly Answers.NodeRecord[],
  events: readonly Answers.NodeRecord[],
): Answers.ContainerRecord =>
  container(
    'cellar',
    'vertical_list',
    '',
    [],
    [
      container('cellar-cards', 'tiles', '', CARDS),
      container('cellar-list', 'vertical_list', '', [
        { type: 'text', params: { text: `${PASTED}${LAID_OUT}<p><a href="/shop">All that is on the shelf</a></p>` } },
      ]),
      container('cellar-bottles', 'horizontal_list', 'Open this week', products),
      container('cellar-events', 'horizontal_list', 'Sit with us', events),
      container(
        'cellar-deals',
        'horizontal_list',
        'A little less',
        PROMOTIONS.map((promotion) => ({
          type: 'deal',
          params: { promotion, width: '82%', desktop_width: 'calc(50% - 8px)', right_space: 16 },
        })),
      ),
    ],
  );
