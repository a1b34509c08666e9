import type { ContentCalls, ContentRequest, Listeners } from '../../shared/frame-calls';
import { leavePage } from '../../shared/leave-page';
import { eventPage } from '../../shared/store-pages';
import { keepOwnWork } from '../base/own-work';
import type { Deployer } from './deployer';
import type { StorefrontPages } from './storefront-pages';

/** A deployer whose main widget shows content of the store. */
export interface ContentDeployer extends Deployer, StorefrontPages {
  showProduct(request: ContentRequest): void;
  /** Leads to products that are neither a group nor those of a banner. */
  showProducts(request: ContentRequest): void;
}

type Answer = (deployer: ContentDeployer, request: ContentRequest) => void;

/** What each request of the content leads to. One that does not say what it is about leads nowhere. */
const ANSWERS: Readonly<Record<Exclude<keyof ContentCalls, 'useCoupon'>, Answer>> = {
  openProduct: (deployer, request) => deployer.showProduct(request),

  openCategory(deployer, request) {
    const views = request.query_params?.views;
    if (request.container_id) deployer.redirectToContainerPage(request);
    else if (views?.length) deployer.redirectToCategoryPage(views);
  },

  openProductSearch(deployer, { text }) {
    if (text) deployer.redirectToSearchPage(text);
  },

  openProductsQuery(deployer, request) {
    if (request.query_params) deployer.redirectToSearchPageWithQuery(request);
  },

  /** The store's content names events as their pages do. */
  openEvent(deployer, { event_id, event_slug }) {
    if (event_id) deployer.redirectToEvent(event_id);
    else if (event_slug) leavePage(eventPage(event_slug));
  },

  openBasicCategory(deployer, { basic_category }) {
    if (basic_category) deployer.redirectWithBasicCategory(basic_category);
  },

  openProducts(deployer, request) {
    const query = request.query_params;
    if (query?.filtered_group_id) deployer.redirectToSearchPageWithProductGroup(request);
    else if (query?.pb_id) deployer.redirectToSearchPageWithBannerId(request);
    else if (query) deployer.showProducts(request);
  },
};

/** What is left of the height for the content of an element whose borders count as part of it. */
function ownHeight(element: Element): number {
  const { boxSizing, ...style } = getComputedStyle(element);
  if (boxSizing !== 'border-box') return 0;
  const parts = [style.paddingTop, style.paddingBottom, style.borderTopWidth, style.borderBottomWidth];
  return parts.reduce((sum, part) => sum + parseFloat(part), 0);
}

/** Does on the page what the content in the widget asks for. */
export function answerContent(deployer: ContentDeployer, widget: Listeners<ContentCalls>): void {
  for (const [message, answer] of Object.entries(ANSWERS)) {
    widget[`${message as keyof typeof ANSWERS}Callback`] = (request = {}) => answer(deployer, request);
  }
}

/** Content in a frame has the height that the page gives it. */
export function followHeight(
  deployer: Deployer,
  widget: Listeners<{ innerHeightChanged(height: number): void }>,
): void {
  if (!deployer.config.enableDynamicHeight) return;
  const element = deployer.element as HTMLElement;
  widget.onInnerHeightChanged((height) => {
    element.style.height = `${height + ownHeight(element)}px`;
  });
  keepOwnWork(widget, 'innerHeightChangedCallback');
}
