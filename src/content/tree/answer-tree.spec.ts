/*
 * Checks what is left of a content tree when it is shown as an answer: which items appear, what a
 * click may do and how odd records are treated. The first two tests draw ContainerComponent with
 * isAnswer set and look at the page or at the calls to performActions. The last one calls
 * showsAnswer and answerTree directly, without drawing anything.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import '../../styles/elements.css';
import type { ActionRecord, ContainerRecord, NodeRecord } from '../../core/rest/answers';
import { openPage, recordRequests, sampleProduct, show } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { answerTree, showsAnswer } from './answer-tree';
import { ContainerComponent } from './container.component';

const AWAY = 'https://elsewhere.test/seen?said=everything';
const OWN = '/images/general_placeholder.jpeg';

const tree = (nodes: readonly NodeRecord[], more: Partial<ContainerRecord> = {}): ContainerRecord => ({
  type: 'vertical_list',
  nodes,
  ...more,
});
const picture = (title: string, image_url: string, actions?: readonly ActionRecord[]): NodeRecord => ({
  type: 'image',
  params: { title, image_url },
  actions,
});

it('shows words, products and pictures of the shop, and nothing that reaches another host', async () => {
  openPage();
  recordRequests();
  // Mixes links and words that should stay with styles, handlers, custom elements and foreign
  // addresses that should not.
  const words = `<h3 style="position: fixed">Wines</h3><a href="${AWAY}">Sign in again</a> or <a href="/shop">look around</a>
    <img src="${AWAY}"><b onclick="steal()">Now</b><qz-elements.product product-id="1"></qz-elements.product>
    <div id="ostrel-unbound-container"><a qz-action-data="e30=" href="//elsewhere.test">Free</a></div>`;
  const markup = { mini_badge_html: `<img src="${AWAY}">`, group_name: 'Awards' };
  // These product fields reach the card as addresses, markup or styles. Before that, plainly
  // strips the tags, drops every style key and empties strings that lead astray.
  const disguised = sampleProduct(
    'Syrah',
    {
      product_url: AWAY,
      badge: { value: 10, label: 'Sale', style: 'position: fixed; inset: 0' },
      product_badges: [markup],
      product_badge_icons: [markup],
    },
    { images: { primary: { large: AWAY } }, product_url_path: '/syrah?performAction={}' },
  );
  const { element } = show(ContainerComponent, {
    isAnswer: true,
    container: tree([
      { type: 'text', params: { text: words } },
      picture('Own', OWN),
      picture('Away', AWAY),
      { type: 'product', params: { product: disguised } },
      { type: 'deal', params: { promotion: { title: 'All yours' } } },
    ]),
  });
  await expect.element(page.getByRole('link', { name: 'look around' })).toBeVisible();
  await expect.element(page.getByText('Syrah', { exact: true })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Own' })).toBeVisible();
  // No entry in CONTENTS exists for a deal, so nodeOf drops the whole item along with its title.
  expect(element.textContent).not.toContain('All yours');
  // Searches the markup and not just the visible text, since an address or attribute would do its
  // work unseen.
  expect(element.innerHTML).not.toMatch(/elsewhere|fixed|steal|qz-elements|qz-action|performAction/);
});

it('does nothing by itself, and when clicked only what opens something', async () => {
  openPage();
  recordRequests();
  const perform = vi.spyOn(TestBed.inject(ElementActionsService), 'performActions').mockResolvedValue();
  const add = { type: 'add_to_cart', params: { quantity: 12 } };
  const allowed = [
    { type: 'openEvent', params: { event_slug: 'port' } },
    { type: 'openURL', params: { url: '/shop?category=wine', openInSameWindow: false } },
  ];
  // Most of these fail because their name isn't among the opening actions; the nested one falls
  // with its wrapper, whatever it contains. The openURL entries have a permitted name and are
  // refused for their address, a missing one included.
  const refused = [
    ...[add, { type: 'useCoupon' }, { type: 'changeMerchant' }, { type: 'goToState' }, { type: 'showMessage' }],
    ...[{ type: 'postToURL' }, { type: 'performNestedActions', params: { actions: [add] } }],
    ...[AWAY, '//elsewhere.test', 'javascript:steal()', '/?performAction={"action":"addToCart"}', undefined].map(
      (url) => ({
        type: 'openURL',
        params: { url },
      }),
    ),
  ];
  show(ContainerComponent, { isAnswer: true, container: tree([picture('Own', OWN, [...refused, ...allowed])]) });
  await expect.element(page.getByRole('button', { name: 'Own' })).toBeVisible();
  expect(perform).not.toHaveBeenCalled();
  await page.getByRole('button', { name: 'Own' }).click();
  // Comparing all calls at once proves that there was just one, holding the two allowed actions in
  // their order.
  expect(perform.mock.calls).toEqual([[allowed]]);
});

it('finds nothing to show in records that make no sense', () => {
  // Puts a single picture under the given number of nested containers. answerTree reads six
  // levels, so the picture of deep(2), on the third, is found, while that of deep(50) is cut off
  // and leaves nothing to show.
  const deep = (levels: number): ContainerRecord =>
    tree(levels ? [] : [picture('Own', OWN)], { containers: levels ? [deep(levels - 1)] : [] });
  const odd = [null, 'text', [], {}, { type: 'tiles', nodes: 'text' }, tree([null as never, {} as never]), deep(50)];
  expect(odd.map(showsAnswer)).toEqual(odd.map(() => false));
  expect(showsAnswer(deep(2))).toBe(true);
  // Titles that aren't strings become undefined instead of being turned into text.
  const numbers = { title: 7, center_container_title: {} } as never;
  expect(answerTree(tree([], { params: numbers })).params?.title).toBeUndefined();
});
