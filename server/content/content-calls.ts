import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { ASSETS } from '../assets';
import { CONTENT_PAGES } from './written-pages';
import { PRODUCT_GROUPS } from '../products/groups-and-brands';
import { productsById } from '../search/product-search';
import { entityExists, findStore, STORES } from '../stores/stores';
import { pageOf, recordOf, textOf } from '../rest/request-data';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { forVisitor } from '../products/visitor-products';

const POPUPS = [
  {
    key: 'custom',
    id: '1',
    cooldown_days: 30,
    occurrence_limit_per_person: 1,
    timeout_in_seconds: 45,
    rendered_html_template: '<h2>New here?</h2><p>Take 5% off your first order with the code <b>WELCOME5</b>.</p>',
  },
];

const PROMOTIONS = [
  { id: '1', title: '10% off from $50', subtitle: 'Code HARBOR10', percentage: 10, coupon_code: 'HARBOR10' },
  { id: '2', title: '5% off your first order', subtitle: 'Code WELCOME5', percentage: 5, coupon_code: 'WELCOME5' },
];

const contentPage = (kind: 'pages' | 'blog_posts', fits: (page: (typeof CONTENT_PAGES)[number]) => boolean) =>
  CONTENT_PAGES.find((page) => page.kind === kind && fits(page)) ?? refuse('This page is gone.', ResultCode.notFound);

/** A product group as a tree of content: one container of tiles with its products. */
const groupContainer = (call: ApiCall) => {
  const group =
    PRODUCT_GROUPS.find((candidate) =>
      [candidate.id, candidate.group_name_slug].includes(call.params['groupId'] ?? ''),
    ) ?? refuse('We don’t know this selection.', ResultCode.notFound);
  const products = productsById(
    group.product_ids,
    STORES.map((store) => store.id),
  );
  return {
    type: 'vertical_list',
    params: { id: `group-${group.id}`, title: group.group_name, show_container_title: false, product_group: group },
    nodes: [],
    containers: [
      {
        type: 'tiles',
        params: {
          id: `group-${group.id}-products`,
          title: group.group_name,
          show_container_title: true,
          container_role: 'product_list',
        },
        nodes: products.map((product) => ({
          type: 'product',
          params: { product: forVisitor(call, product) },
          actions: [],
        })),
        containers: [],
      },
    ],
  };
};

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
  if (statistics.length > 1000) statistics.shift();
  return {};
};

/** Pages, pop-ups, notices and statistics. */
export const contentCalls = (api: ApiRoutes): void => {
  for (const [name, path] of [
    ['terms_and_conditions', 'terms'],
    ['privacy_policy', 'privacy'],
    ['return_and_refund_policy', 'fulfillment-policy'],
  ] as const) {
    api.get<Answers.StoreTerms>(`terms/merchant/:merchantId/${name}`, (call) => {
      if (!findStore(call.params['merchantId'] ?? '')) refuse('We don’t know this store.', ResultCode.notFound);
      return { url: `${ASSETS}/${path}`, custom_section: '' };
    });
  }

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
  api.get<Answers.ContainerRecord>(':entity/product_group_categories/:groupId', groupContainer);

  api.get<readonly Answers.PopupRecord[]>(':entity/popups/views', (call) =>
    entityExists(call.entity.id, call.entity.type) ? POPUPS : [],
  );
  api.get<Answers.Deals>('merchants/:merchantId/promotions/relevant_promotions', (call) => ({
    promotion_count: PROMOTIONS.length,
    promotions: pageOf(PROMOTIONS, call.data),
  }));

  api.post<Answers.Done>('notification_center/event_subscription', subscribe);
  api.post<Answers.Done>('merchants/:merchantId/prospective_customer', () => ({}));
  api.post<Answers.Done>('widget_stat', report);
};
