/*
 * Renders whole content trees in a browser page and checks what a visitor meets there: measured
 * sizes, colours, accessible names and the actions that clicks set off. Small builders make the
 * records, and a helper shows them in a container of known width. Actions are replaced by spies,
 * and requests to the server are answered and recorded in the test itself. A page is opened before
 * the container is shown, except where the wait for the store is itself the subject. Window size,
 * body style and colour scheme outlive a test, so those that change them set them back.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import '../../styles/elements.css';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { ContainerRecord, NodeParams, NodeRecord } from '../../core/rest/answers';
import { ElementColorScheme } from '../../core/style/element-color-scheme';
import { openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ContainerComponent } from './container.component';

const text = (markup: string, params: NodeParams = {}): NodeRecord => ({
  type: 'text',
  params: { text: markup, ...params },
});
/**
 * The name serves as both class and visible text, so a test can find the node by the words it
 * shows.
 */
const box = (name: string, params: NodeParams = {}): NodeRecord => text(`<p class="${name}">${name}</p>`, params);
const tree = (
  type: string,
  nodes: readonly NodeRecord[],
  containers: readonly ContainerRecord[] = [],
): ContainerRecord => ({
  type,
  nodes,
  containers,
});

/**
 * The width is set on the element itself, so that percentages in the records can be checked as
 * whole pixels: at the default of 1000, one percent is 10 pixels.
 */
function place(container: ContainerRecord | string, width = 1000) {
  const shown = show(ContainerComponent, { container });
  shown.element.style.width = `${width}px`;
  return shown;
}

/**
 * btoa throws on characters above 255, so the JSON is first turned into UTF-8 bytes and each byte
 * into one character. An "é" thus travels as two bytes.
 */
const base64 = (record: object) => btoa(String.fromCharCode(...new TextEncoder().encode(JSON.stringify(record))));
/**
 * Both ways into the actions are stubbed, so a click is recorded but opens nothing. Markup and
 * deals go through the single action, while titles and nodes hand over their whole list.
 */
const watchActions = () => {
  const actions = TestBed.inject(ElementActionsService);
  return {
    one: vi.spyOn(actions, 'performAction').mockReturnValue(undefined),
    list: vi.spyOn(actions, 'performActions').mockResolvedValue(),
  };
};

it('sizes every level of a tree by the outermost width, and by the window what it takes from phones', async () => {
  openPage();
  // The title becomes the accessible label by which the sizes are looked up later.
  const picture = (name: string, params: NodeParams): NodeRecord => ({
    type: 'image',
    params: { title: name, ...params },
  });
  // Three levels deep, so that a share taken of the parent instead of the outermost container
  // would show as a wrong number. The widths cover a number, a number as text, a pixel length and
  // zero.
  const place3 = tree(
    'vertical_list',
    [picture('share', { width: 25, height: 20 }), picture('text', { width: '50', desktop_width: 0 })],
    [
      tree(
        'horizontal_list',
        [picture('row', { width: 30, height: 20, right_space: 6, desktop_width: 10 })],
        [
          tree('tiles', [
            picture('deep', { width: 50 }),
            picture('fixed', { width: '120px' }),
            picture('none', { width: 0 }),
          ]),
        ],
      ),
    ],
  );
  const { element } = place(place3);
  // The label sits on the picture, but the size from the record belongs to the node around it,
  // hence the step up to the closest node.
  const size = (name: string) => {
    const { offsetWidth, offsetHeight } = document
      .querySelector(`[aria-label=${name}]`)!
      .closest<HTMLElement>('.qz-node')!;
    return [offsetWidth, offsetHeight];
  };
  // Waiting for the deepest picture makes sure that the inner layouts have been drawn before
  // anything is measured.
  await expect.element(page.getByRole('button', { name: 'deep' })).toBeInTheDocument();
  // 25 percent of 1000 is 250, less 8 gives 242; the height is a share of the width too, so 20
  // percent is 200, less 8 gives 192.
  expect(size('share')).toEqual([242, 192]);
  // A desktop width of 0 counts as not given, so the 50 percent stand: 500 less 8.
  expect(size('text')[0]).toBe(492);
  // In a wide window the desktop width of 10 percent wins over the 30, which gives 100. The height
  // is 200 less the 6 of the record's own spacing.
  expect(size('row')).toEqual([100, 194]);
  // Half of the outermost 1000 less 4, although the picture lies two containers further in.
  expect(size('deep')[0]).toBe(496);
  expect(size('fixed')[0]).toBe(120);
  expect(size('none')[0]).toBe(0);

  // Only the window decides what counts as a phone; the place may change without it.
  element.style.width = '400px';
  // Read with no wait after the change, so the sizes have to follow through layout alone: 100 less
  // 8 and 80 less 8.
  expect(size('share')).toEqual([92, 72]);
  await page.viewport(480, 800);
  // 480 is the last window width that counts as a phone: 30 percent of 400 is 120. One pixel more
  // and the desktop width applies, 10 percent or 40.
  expect(size('row')[0]).toBe(120);
  await page.viewport(481, 800);
  expect(size('row')[0]).toBe(40);
  // Later tests share this window, so it goes back to a desktop size.
  await page.viewport(1280, 800);
});

it('gives words the room that they need', async () => {
  openPage();
  // The height of 5 percent would be 15 pixels, far too little for 1040 characters in a column 300
  // wide. The node has to grow, or its words would run over the next one.
  place(tree('vertical_list', [text('Every bottle has a story. '.repeat(40), { height: 5 }), box('next')]), 300);
  await expect.element(page.getByText('next')).toBeVisible();
  const [words, next] = Array.from(document.querySelectorAll('.qz-text-node-text'), (node) =>
    node.getBoundingClientRect(),
  );
  expect(words!.bottom).toBeLessThanOrEqual(next!.top);
});

it('takes no more than sizes and looks from the server, and shows what it can of odd records', async () => {
  openPage();
  // Two of the values try to smuggle in a second declaration after a semicolon. If either were
  // copied into the style as it is, the node's position would be fixed instead of static.
  const odd = { box_shadow: 'none; position: fixed', width: '10px; position: fixed', border_radius: '5px' };
  const { element, give } = place(
    JSON.stringify(
      tree('vertical_list', [box('fine', odd), { type: 'hologram', params: {} }], [tree('carousel', [box('lost')])]),
    ),
  );
  await expect.element(page.getByText('fine')).toBeVisible();
  const node = element.querySelector<HTMLElement>('.qz-node')!;
  expect([getComputedStyle(node).position, getComputedStyle(node).borderRadius]).toEqual(['static', '5px']);
  // The unknown node type and the unknown layout leave no trace, not even the text inside the
  // latter, and their neighbour still shows.
  expect(element.textContent.trim()).toBe('fine');
  // Text that can't be parsed must not empty the page; the earlier tree stays.
  give({ container: '{ broken' });
  await expect.element(page.getByText('fine')).toBeVisible();
});

it('shows a title by its word, in its colour, with the way to all that belongs to it', async () => {
  openPage();
  const { list } = watchActions();
  const actions = [{ type: 'openProducts', params: {} }];
  // The given params are spread last, so a case can add to the title and actions or replace them.
  const titled = (params: object) => ({ ...tree('vertical_list', []), params: { title: 'Reds', actions, ...params } });
  const { give } = place(titled({ show_container_title: 'TRUE', title_color: 'rgb(204, 0, 0)' }));
  const title = page.getByText('Reds', { exact: true });
  await expect.element(title).toHaveStyle({ color: 'rgb(204, 0, 0)' });
  await page.getByRole('button', { name: 'Show All' }).click();

  // A centred title has no button beside it and takes over the click itself. A colour that
  // contains "qz-" is set as a class, not as a style.
  give({
    container: titled({ show_container_title: true, center_container_title: true, title_color: 'qz-primary-color' }),
  });
  await expect.element(title).toHaveClass('qz-primary-color');
  await expect.element(page.getByRole('button', { name: 'Show All' })).not.toBeInTheDocument();
  await title.click();
  // One call came from the button and one from the centred title, both with the complete list.
  expect(list.mock.calls).toEqual([[actions], [actions]]);

  // Any word but "true" hides the title, even one that means the same.
  give({ container: titled({ show_container_title: 'yes' }) });
  await expect.element(title).not.toBeInTheDocument();
});

it('performs what a button in the markup names, once, and leaves the text’s own actions for the rest', async () => {
  openPage();
  const { one, list } = watchActions();
  // Names its action under "action", the next one under "type"; the renderer takes either,
  // "action" first.
  const use = base64({ action: 'openURL', params: { title: 'Rosé' } });
  // Here "é" is the single byte E9, which is no valid UTF-8 before a quotation mark. Decoding has
  // to fall back to one character per byte to get the same "Rosé".
  const latin = btoa('{"type":"openProducts","params":{"title":"Ros\xe9"}}');
  const markup = `<b>Read on</b><div id="ostrel-unbound-container">
    <button qz-action-data="${use}">First</button><a qz-action-data="${latin}">Second</a><a qz-action-data="??">Third</a></div>`;
  const own = [{ type: 'openEvent', params: { event_id: 7 } }];
  place(tree('vertical_list', [{ ...text(markup, { title: 'Summer Sale - Week 2' }), actions: own }]));
  await page.getByRole('button', { name: 'First' }).click();
  await page.getByText('Second').click();
  await page.getByText('Third').click();
  // The third attribute is no base64 at all, so it ends as "noAction" with null instead of an
  // error that stops the click.
  expect(one.mock.calls).toEqual([
    ['openURL', { title: 'Rosé' }],
    ['openProducts', { title: 'Rosé' }],
    ['noAction', null],
  ]);
  // The three elements lie inside a text that has actions of its own; a click must not set off
  // both.
  expect(list).not.toHaveBeenCalled();
  await page.getByText('Read on').click();
  expect(list.mock.calls).toEqual([[own]]);
  // The accessible name leaves out what follows the dash in the title.
  await expect.element(page.getByRole('group', { name: 'Summer Sale. Click for more products' })).toBeVisible();
});

it('lets markup set harmless values only', async () => {
  openPage();
  const ran = vi.fn();
  // Inline handlers look names up on the window, so the spy has to be there for a script that got
  // through to be noticed.
  Object.assign(window, { ran });
  const set = (tag: string, attribute: string, value: unknown) =>
    `<${tag} data-qz-attribute="${base64({ attribute, value })}">link</${tag}>`;
  // The same markup goes through innerHTML, which is cleaned first, and outerHTML, which is
  // refused. So "hello" may appear in the paragraph but not in the underlined element.
  const hostile = '<img src="x" onerror="ran()"><i>hello</i>';
  const { element } = place(
    tree('vertical_list', [
      text(`<script>ran()</script><div id="ostrel-unbound-container">
        ${set('a', 'href', 'javascript:ran()')}${set('p', 'innerHTML', hostile)}${set('u', 'outerHTML', hostile)}
        ${set('s', 'onclick', 'ran()')}${set('b', 'textContent', 'Crémant')}${set('a', 'href', '/shop')}</div>`),
    ]),
  );
  await expect.element(page.getByText('Crémant')).toBeVisible();
  // innerHTML is set later than the plain values, because the cleaner is imported on demand;
  // without this wait the checks below could run too early.
  await expect.element(page.getByText('hello')).toBeVisible();
  // Clicks whatever was to receive a script, since a handler or address that had been set would do
  // nothing until then.
  element.querySelectorAll<HTMLElement>('s, u, a:not([href])').forEach((part) => part.click());
  expect(Array.from(element.querySelectorAll('a'), (link) => link.getAttribute('href'))).toEqual([null, '/shop']);
  expect(element.querySelectorAll('[onerror], u i')).toHaveLength(0);
  expect(ran).not.toHaveBeenCalled();
});

it('asks the server for what a page only describes, once it is known for which store, and again after a failure', async () => {
  // With no store in the configuration the container must hold its request back; opening the page
  // below makes the store known.
  window.qzGlobalConfig = {};
  let isDown = true;
  // The title stands there only while the answer is awaited.
  let refuse = (): void => undefined;
  // The executor runs at once, so the resolver is in place before the first request. The refusal
  // then waits until the test has seen the title, which would otherwise vanish too soon.
  const titleWasSeen = new Promise<void>((resolve) => (refuse = resolve));
  const requests = recordRequests(() =>
    isDown ? titleWasSeen.then(() => refusal('The cellar is closed')) : success(tree('tiles', [box('here')])),
  );
  const containerCategoryParams = { link_type: 'tiles', title: 'Gifts', show_container_title: true };
  const { settled } = show(ContainerComponent, { containerCategoryParams });
  await settled();
  openPage();
  await expect.element(page.getByText('Gifts')).toBeVisible();
  refuse();
  await expect.element(page.getByRole('alert')).toHaveTextContent('The cellar is closed');
  isDown = false;
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText('here')).toBeVisible();
  // Exactly two equal requests: the refused one and the one after "Try again". One sent before the
  // store was known would make a third.
  expect(requests.map(({ path, body }) => [path, body])).toEqual(
    Array(2).fill([
      'merchants/412/browse_categories/render.json',
      expect.objectContaining({ category_params: containerCategoryParams, merchant_ids: [] }),
    ]),
  );
});

// The same group leads to a page address made from its slug on the web, and to a product list
// filtered by its id in the app. There the title loses its tags and the percent sign becomes a
// word.
it.each([
  [false, { type: 'openURL', params: { url: '/shop/product-groups/wine-deals' } }],
  [true, { type: 'openProducts', params: { query_params: { filtered_group_id: 9 }, title: '20 percent off' } }],
])('leads from some products of a group to all of them (in the phone app: %s)', async (isMobileApp, action) => {
  openPage({ isMobileApp });
  const { list } = watchActions();
  // The list's own "noAction" leads nowhere, so the way to all products has to be made from the
  // group, which stands on the outer container. The button shows although the title is switched
  // off.
  const products: ContainerRecord = {
    ...tree('tiles', []),
    params: { container_role: 'product_list', show_container_title: false, actions: [{ type: 'noAction' }] },
  };
  const group = { id: 9, group_name: '<b>20%</b> off', group_name_slug: 'wine-deals' };
  place({ ...tree('vertical_list', [], [products]), params: { product_group: group } });
  await page.getByRole('button', { name: 'Show All' }).click();
  expect(list.mock.calls).toEqual([[[action]]]);
});

it('shows brands, events, deals and cheaper products, each with its way on', async () => {
  openPage();
  recordRequests();
  const { one, list } = watchActions();
  // Products open through a method of their own, which the two common spies don't cover.
  const open = vi.spyOn(TestBed.inject(ElementActionsService), 'openProduct').mockReturnValue(undefined);
  const actions = [{ type: 'openURL', params: { url: '/brand' } }];
  const coupon = { type: 'useCoupon', params: { coupon_name: 'TEN' } };
  // Start and end fall on the same day, so the date is expected once: "March 5, 2025 7:00PM -
  // 9:30PM".
  const event = {
    title: 'port by the fire',
    show_title: true,
    start_time: '2025-03-05T19:00:00',
    end_time: '2025-03-05T21:30:00',
  };
  place(
    tree('tiles', [
      { type: 'brand_card', params: { title: 'Orrowby', product_count: 1 }, actions },
      { type: 'event', params: event, actions },
      {
        type: 'deal',
        params: { promotion: { title: 'Ten off', theme_params: { button_label: 'Take it' }, action: coupon } },
      },
      {
        type: 'deal_product',
        params: { product: sampleProduct('Port', { price: 20, original_price: 25 }), width: 30 },
      },
    ]),
  );
  await page.getByRole('button', { name: 'Orrowby 1 Product' }).click();
  await expect.element(page.getByText('1 Product', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Port By The Fire March 5, 2025 7:00PM - 9:30PM' }).click();
  expect(list.mock.calls).toEqual([[actions], [actions]]);
  await page.getByRole('button', { name: 'Take it' }).click();
  expect(one.mock.calls).toEqual([['useCoupon', { coupon_name: 'TEN' }]]);
  await expect.element(page.getByLabelText('Original price $25.00')).toBeVisible();
  await page.getByLabelText('Discounted price $20.00').click();
  expect(open).toHaveBeenCalledOnce();
});

// On white the title takes the main colour. On the dark page that would be unreadable, so it takes
// the page's text colour. A picture as background counts like the light page, whatever its file
// name says.
it.each([
  ['#fff', 'rgb(20, 20, 30)'],
  ['#101418', 'rgb(240, 230, 210)'],
  ['url(/dark.png)', 'rgb(20, 20, 30)'],
])('writes its titles so that they can be read on %s', async (background, color) => {
  openPage();
  ElementColorScheme.updateFromConfig({ main_color: 'rgb(20, 20, 30)' });
  document.body.style.cssText = `background: ${background}; color: rgb(240, 230, 210)`;
  place({ ...tree('vertical_list', []), params: { title: 'Reds', show_container_title: true } });
  await expect.element(page.getByRole('heading', { name: 'Reds' })).toHaveStyle({ color });
  // The body and the static colour scheme are shared with the tests that follow.
  document.body.style.cssText = '';
  ElementColorScheme.resetColorScheme();
});

it('asks again for whoever signs in, since the answer says what he has bought', async () => {
  openPage();
  const requests = recordRequests(() => success({ ...tree('vertical_list', [text('Reds')]), params: {} }));
  const customers = TestBed.inject(CustomerManager);
  // Starts with a customer who has no id, so that the sign-in below is a real change.
  customers.updateCustomer(new CustomerModel());
  show(ContainerComponent, { containerCategoryParams: { link_type: 'tiles' } });
  await expect.element(page.getByText('Reds')).toBeVisible();
  const asked = () => requests.filter(({ path }) => path.endsWith('render.json')).length;
  expect(asked()).toBe(1);
  customers.updateCustomer(new CustomerModel({ id: 5 }));
  // The same id with a name added is still the same customer and must not cost another request:
  // three updates, two requests.
  customers.updateCustomer(new CustomerModel({ id: 5, name: 'Ann' }));
  await expect.poll(asked).toBe(2);
});

it('shows "Show All" as the title is on a page that is as dark as the store’s links', async () => {
  openPage();
  const params = { title: 'Reds', show_container_title: true, actions: [{ type: 'openProducts', params: {} }] };
  const { element } = place({ ...tree('vertical_list', [box('red')]), params });
  // Both the background and the link colour are dark, so the button has to take the text colour;
  // #f3ead7 is rgb(243, 234, 215).
  element.style.cssText = 'background: #121a1b; color: #f3ead7; --qz-main-alt: #7b1f3a';
  await expect.element(page.getByRole('button', { name: 'Show All' })).toHaveStyle({ color: 'rgb(243, 234, 215)' });
});
