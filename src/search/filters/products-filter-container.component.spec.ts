/*
 * Drives the filter container in a real browser, from the answer of the filter request to what the
 * customer sees and what the host is told. The request is mocked through the shared variable
 * `answer`, which a test replaces before the step that triggers the next load. New inputs given
 * through `give` play the part of the host. The tests cover choosing, late, failed and malformed
 * answers, long groups, links, the dialog on narrow windows and the sorting in the phone app.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VornNetService } from '../../core/rest/vorn-net.service';
import type { SearchFilterGroup } from '../../core/rest/answers/catalogue-answers';
import { Outcome } from '../../core/state/outcome';
import { openPage, show } from '../../core/testing';
import type { FilterChange, ProductQuery } from './filter-records';
import { ProductsFilterContainerComponent } from './products-filter-container.component';

/**
 * The fixed count of 3 is what the accessible names below contain, as in "Italy 3 items".
 */
const group = (display: string, names: string[], active: string[] = []): SearchFilterGroup => ({
  display,
  values: names.map((name) => ({ display: name, count: 3, active: active.includes(name), query: { [display]: name } })),
});
/**
 * The upper limit is deliberately not whole: with no maximum in the query, the field starts at
 * 99.5 rounded up, which is 100.
 */
const price: SearchFilterGroup = {
  display: 'Price Range',
  values: [],
  limits: [
    { key: 'min_price', value: 4 },
    { key: 'max_price', value: 99.5 },
  ],
};
const countries = ['Chile', 'France', 'Greece', 'Italy', 'Peru', 'Spain'];

let answer: (query: ProductQuery) => Promise<unknown>;

beforeEach(() => {
  // Set anew before each test, so an answer replaced in one test does not reach the next.
  answer = () => Outcome.of([price, group('country', countries, ['France']), group('type', ['Wine', 'Beer'])]);
  // The mock looks `answer` up at each call, so assigning a new function is enough to change what
  // the next load gets.
  vi.spyOn(TestBed.inject(VornNetService).products, 'getSearchFilters').mockImplementation(((query: ProductQuery) =>
    answer(query)) as never);
});

it('hands choices to its host, and shows them once the host has taken them over', async () => {
  const changes: [ProductQuery, FilterChange][] = [];
  const { give } = show(ProductsFilterContainerComponent, {
    queryParams: '{"text":"red"}',
    paramsChanged: (...change: (typeof changes)[0]) => changes.push(change),
  });
  // The query is passed as JSON text here and as a record further down, since the input takes
  // both.
  const italy = page.getByRole('checkbox', { name: 'Italy 3 items' });
  await italy.click();
  // France comes from the active value in the answer and Italy from the click. The text comes from
  // the host's query, which is merged beneath the choices.
  const query = { text: 'red', 'additional_properties[country][]': ['France', 'Italy'] };
  expect(changes).toEqual([[query, { title: 'Italy', type: 'filter-added', id: 'Italy' }]]);
  // The click's default is prevented, so the box stays unticked until a new query brings an answer
  // that has Italy active.
  await expect.element(italy).not.toBeChecked();

  answer = () => Outcome.of([group('country', countries, ['France', 'Italy'])]);
  give({ queryParams: query });
  await expect.element(italy).toBeChecked();

  // Emptied in place, because the callback keeps pushing to this same array.
  changes.length = 0;
  answer = () => Outcome.of([price]);
  give({ queryParams: { min_price: '12.7' } });
  // The text "12.7" is parsed as a whole number, so the field starts at 12.
  await expect.element(page.getByLabelText('Min. price')).toHaveValue(12);
  await expect.element(page.getByLabelText('Max. price')).toHaveValue(100);
  await page.getByLabelText('Max. price').fill('40');
  await page.getByRole('button', { name: 'Go' }).click();
  expect(changes[0]![0]).toEqual({ min_price: '12', max_price: '40' });
  await page.getByLabelText('Min. price').fill('50');
  await page.getByRole('button', { name: 'Go' }).click();
  // A minimum of 50 above a maximum of 40 is swapped before it is reported. Taking this entry out
  // leaves one change in the list.
  expect(changes.pop()![0]).toEqual({ min_price: '40', max_price: '50' });
  await page.getByLabelText('Min. price').fill('');
  await page.getByRole('button', { name: 'Go' }).click();
  // An empty field reads as null, and a range with a null bound is not reported, so the count
  // stays at one.
  expect(changes).toHaveLength(1);
});

it('shows the answer to the latest query only', async () => {
  const answers: ((groups: unknown) => void)[] = [];
  // Each request stays open until the test resolves it, which lets the answers arrive in the wrong
  // order.
  answer = () => new Promise((resolve) => answers.push(resolve));
  const { give, settled } = show(ProductsFilterContainerComponent, { queryParams: { text: 'r' } });
  await expect.poll(() => answers.length).toBe(1);
  give({ queryParams: { text: 're' } });
  await expect.poll(() => answers.length).toBe(2);
  answers[1]!([group('type', ['Wine'])]);
  await expect.element(page.getByText('Wine')).toBeVisible();
  answers[0]!([group('type', ['Beer'])]);
  // Without this wait, the absence of Beer could be checked before the late answer had any chance
  // to show.
  await settled();
  await expect.element(page.getByText('Beer')).not.toBeInTheDocument();
});

it('tells a failure from an empty answer, and tries again', async () => {
  answer = () => new Outcome(Promise.reject(new Error('No connection')));
  // An empty record still counts as a query and starts a load. Only a missing one does not.
  show(ProductsFilterContainerComponent, { queryParams: {} });
  await expect.element(page.getByRole('alert')).toHaveTextContent('No connection');
  // Replaced before the click, because trying again sends the same query and only the answer can
  // differ.
  answer = () => Outcome.of([]);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText('There are no filters for these products.')).toBeVisible();
});

it('shows what it can read of an odd answer, and a failure when that is nothing', async () => {
  // Unreadable entries are dropped one by one: a null group, a null value and a value without a
  // name. The price group has no list of values but keeps its limits, so its fields still appear.
  answer = () =>
    Outcome.of([null, { ...price, values: null }, { values: [null, {}, ...group('type', ['Wine']).values] }] as never);
  show(ProductsFilterContainerComponent, { queryParams: {} });
  await expect.element(page.getByRole('checkbox', { name: /Wine/ })).toBeVisible();
  await expect.element(page.getByLabelText('Max. price')).toHaveValue(100);

  // An object in place of the list leaves nothing to read, which must show as a failure and not as
  // an empty list.
  answer = () => Outcome.of({} as never);
  show(ProductsFilterContainerComponent, { queryParams: { text: 'r' } });
  await expect.element(page.getByRole('alert')).toHaveTextContent('Something went wrong');
});

it('shows five values of a group with those that are chosen, and all of the one that is expanded', async () => {
  // Spain is the sixth country, so it starts hidden. "Chosen grape" is the seventh of its group
  // and shows only because it is active.
  answer = () =>
    Outcome.of([
      group('country', countries),
      group('grape', [...countries.map((name) => `${name} grape`), 'Chosen grape'], ['Chosen grape']),
    ]);
  show(ProductsFilterContainerComponent, { queryParams: {} });
  await expect.element(page.getByText('Chosen grape')).toBeVisible();
  const more = page.getByRole('button', { name: 'Show more' });
  await more.first().click();
  await expect.element(page.getByText('Spain', { exact: true })).toBeVisible();
  // The country button now reads "Show less", so this locator matches just the grape group.
  // Expanding that one collapses the countries, as a single title is remembered.
  await more.click();
  await expect.element(page.getByText('Spain grape')).toBeVisible();
  await expect.element(page.getByText('Spain', { exact: true })).not.toBeInTheDocument();
});

it('at 800 px, a click on the picture of a box follows its link', async () => {
  await page.viewport(800, 800);
  openPage({}, '?country=france&skip=18');
  const followed: (string | undefined)[] = [];
  // Records the address of the link that was clicked and stops the browser from leaving the test
  // page.
  const follow = (event: MouseEvent) => {
    event.preventDefault();
    followed.push((event.target as Element).closest('a')?.search);
  };
  window.addEventListener('click', follow);
  show(ProductsFilterContainerComponent, { queryParams: {}, standAlone: true });
  const link = page.getByRole('link', { name: 'Filter country with Italy and count is set to (3)' });
  await link.click({ position: { x: 10, y: 9 } });
  await page.getByRole('link', { name: 'Go' }).click();
  window.removeEventListener('click', follow);
  // Both links drop `skip`, since a changed filter starts at the first page. The range adds only
  // the maximum of 100: its minimum starts at 0, as the address names none.
  expect(followed).toEqual(['?country=france&country=Italy', '?country=france&max_price=100']);
});

it('is a dialog on narrow windows: it takes the focus, keeps it, and gives it back', async () => {
  await page.viewport(360, 640);
  const opener = document.body.appendChild(document.createElement('button'));
  // Must have the focus before the container appears, because the dialog remembers the element
  // focused at that moment and returns to it.
  opener.focus();
  const { element, give } = show(ProductsFilterContainerComponent, { queryParams: {}, standAlone: true });
  // Hiding the element is the host's task. The dialog notices that it has lost its size and then
  // gives back the focus and the scrolling.
  give({ onClose: () => (element.style.display = 'none') });
  const dialog = page.getByRole('dialog', { name: 'Filters' });
  await expect.element(dialog).toHaveFocus();
  const canScroll = () => getComputedStyle(document.documentElement).overflow !== 'hidden';
  expect(canScroll(), 'the page scrolls beneath').toBe(false);

  await page.getByRole('button', { name: 'Country' }).click();
  await expect.element(page.getByRole('heading', { name: 'country' })).toHaveFocus();
  // Two steps back from the heading pass the first control and wrap round to the last, the link
  // for Spain.
  await userEvent.keyboard('{Shift>}{Tab}{Tab}{/Shift}');
  await expect.element(page.getByRole('link', { name: /Spain/ })).toHaveFocus();
  await userEvent.keyboard('{Tab}');
  await expect.element(page.getByRole('button', { name: 'Back to all filters' })).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('button', { name: 'Price Range' })).toBeVisible();

  await userEvent.keyboard('{Escape}');
  await expect.element(dialog).not.toBeInTheDocument();
  expect(document.activeElement).toBe(opener);
  expect(canScroll()).toBe(true);
  opener.remove();
});

it('ticks in the phone app the order of the list that is shown, whatever the one before it had', async () => {
  await page.viewport(360, 740);
  openPage({ isMobileApp: true });
  const { give } = show(ProductsFilterContainerComponent, { queryParams: { views: 'wine', order: 'price asc' } });
  const cheapest = page.getByRole('checkbox', { name: 'Price: Low to High' });
  await expect.element(cheapest).toBeChecked();
  // This query has no order, so loading it overwrites the remembered "price asc" with undefined
  // and the tick goes.
  give({ queryParams: { views: 'spirits' } });
  await expect.element(cheapest).not.toBeChecked();
});
