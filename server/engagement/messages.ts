/*
 * Answers a signed-in buyer's call for a store's messages, a page at a time. The list is made anew
 * for each call and its dates are counted back from that moment, so the messages never grow older.
 * Every store gets the same ones; its id is checked but doesn't change the list.
 */
import type * as Answers from '../../src/core/rest/answers';
import { buyerOf } from '../accounts/who';
import { ASSETS } from '../assets';
import { entityExists } from '../stores/stores';
import { ResultCode, refuse } from '../rest/envelope';
import { pageOf } from '../rest/request-data';
import type { ApiRoutes } from '../rest/api';

const HOUR = 60 * 60 * 1000;
const ago = (hours: number): string => new Date(Date.now() - hours * HOUR).toISOString();

/** What came in week after week, so that there are more messages than one page holds. */
const ARRIVALS = ['Pinot noir', 'Cider', 'Rye', 'Sparkling wine', 'Gin', 'Stout', 'Sherry'];

/**
 * Newest first: 3 hours, 30 hours, 9 days, then one a week. Week 0 is dated two weeks back, clear
 * of the 9 days, and week 31 is dated 33 weeks back. That makes 35 messages. The titles go round
 * after seven, so week 7 is Pinot noir again.
 */
const messages = (): Answers.MerchantMessage[] => [
  {
    title: 'The Winter Release is here',
    body: 'Thirty cases came in this morning, and most of them are spoken for by Friday.',
    image_url: `${ASSETS}/pictures/banners/winter-warmers.svg`,
    start_date: ago(3),
    active: true,
    actions: [
      {
        title: 'See them',
        callback: 'App.openProductsQuery',
        params: { query_params: { filtered_group_id: '904' }, title: 'Winter warmers' },
      },
    ],
  },
  {
    title: 'Thursday: nine pinots, one table',
    body: 'There are a few seats left for the tasting.',
    image_url: `${ASSETS}/pictures/banners/lost.svg`,
    start_date: ago(30),
    active: true,
    actions: [{ title: 'Save a seat', callback: 'App.openURL', params: { url: '/events' } }],
  },
  {
    title: 'We are open until ten on Fridays',
    body: 'Come by after work.',
    start_date: ago(24 * 9),
    active: true,
  },
  ...Array.from({ length: 32 }, (_, week) => ({
    title: `${ARRIVALS[week % ARRIVALS.length]}, just in`,
    body: 'We have opened one already. It was worth it.',
    start_date: ago(24 * 7 * (week + 2)),
    active: false,
    actions: [],
  })),
];

/** What a store tells its customers. */
export const messageCalls = (api: ApiRoutes): void => {
  api.get<Answers.MerchantMessages>('users/customer/merchant/:merchantId/messages', (call) => {
    // Comes before the store check, so a visitor who isn't signed in gets the same answer for
    // known and unknown stores.
    if (!buyerOf(call)) refuse('Please sign in first.', ResultCode.authenticationError);
    const id = call.params['merchantId'] ?? '';
    // The id may belong to a merchant or a distributor; it is refused only if it is neither.
    if (!entityExists(id, 'merchant') && !entityExists(id, 'distributor'))
      refuse('We don’t know this store.', ResultCode.notFound);
    return { messages: pageOf(messages(), call.data, 10) };
  });
};
