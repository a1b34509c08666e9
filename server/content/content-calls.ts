/*
 * Answers the calls for written pages, event subscriptions, the tasting list and widget
 * statistics. The page calls share one lookup, which takes the first entry of CONTENT_PAGES that
 * has the right kind and passes the caller's own test, be it by id, by slug or by the fixed slug
 * home. The statistics call appends to a list on the call's platform; the other posts check their
 * required fields and reply.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { CONTENT_PAGES } from './written-pages';
import { recordOf, textOf } from '../rest/request-data';
import type { ApiCall, ApiRoutes } from '../rest/api';

/**
 * The kind counts as much as the test, so id 511 asked for under pages is refused although a blog
 * post has it.
 */
const contentPage = (kind: 'pages' | 'blog_posts', fits: (page: (typeof CONTENT_PAGES)[number]) => boolean) =>
  CONTENT_PAGES.find((page) => page.kind === kind && fits(page)) ?? refuse('This page is gone.', ResultCode.notFound);

const subscribe = (call: ApiCall) => {
  const context = recordOf(call.data['event_context']);
  if (!textOf(call.data['receiver_channel_identifier']))
    refuse('Tell us where to reach you.', ResultCode.missingParameter);
  if (!textOf(context['product_id'])) refuse('No product was named.', ResultCode.missingParameter);
  return {};
};

const report = (call: ApiCall) => {
  const { statistics } = call.platform;
  statistics.push(call.data);
  // A call adds one record, so dropping one from the front is enough to hold the list at 1000:
  // number 1001 pushes out the oldest.
  if (statistics.length > 1000) statistics.shift();
  return {};
};

/** Pages, notices and statistics. */
export const contentCalls = (api: ApiRoutes): void => {
  for (const kind of ['pages', 'blog_posts'] as const) {
    api.get<Answers.ContentPage>(`merchants/:merchantId/${kind}/:pageId`, (call) =>
      contentPage(kind, (page) => page.id === call.params['pageId']),
    );
    api.post<Answers.ContentPage>(`merchants/:merchantId/${kind}_by_slug`, (call) =>
      contentPage(kind, (page) => page.page_slug === textOf(call.data['page_slug'])),
    );
  }
  api.post<Answers.ContentPage>('merchants/:merchantId/pages/active_page', () =>
    contentPage('pages', (page) => page.page_slug === 'home'),
  );

  api.post<Answers.Done>('notification_center/event_subscription', subscribe);
  api.post<Answers.Done>('merchants/:merchantId/tasting_list', (call) =>
    textOf(call.data['email']) ? { place: 12 } : refuse('Tell us where to write to.', ResultCode.missingParameter),
  );
  api.post<Answers.Done>('widget_stat', report);
};
