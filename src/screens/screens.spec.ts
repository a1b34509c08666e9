/*
 * Runs the outlet, the states and the history together against a small table of screens, and
 * judges them by what is visible and what the address says. Home is open before each test; a test
 * then goes to a state or changes the address, and waits for the one title that should be visible.
 * Typed text marks a kept screen, since one made anew has an empty field. The variables that steer
 * loading belong to the module and keep their values from test to test.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  type Type,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page as browser } from 'vitest/browser';
import { openPage, type Shown, show } from '../core/testing';
import { ScreenHistory } from './screen-history';
import { OPEN_SCREEN, ScreenOutletComponent } from './screen-outlet.component';
import { type State, screen } from './state';
import { States } from './states';

/** A screen that shows what it was opened with, and remembers what was typed. */
@Component({
  selector: 'qz-note',
  template: '<b>{{ screen.state.name }} {{ screen.params["text"] }}</b><input aria-label="Note" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NoteComponent {
  readonly screen = inject(OPEN_SCREEN);
}

@Component({ selector: 'qz-group', imports: [ScreenOutletComponent], template: '<qz-screens />' })
class GroupComponent {}

/**
 * The code of the slow screen stays on its way until a test calls this. A promise settles once, so
 * only one test can see it pending.
 */
let arrive!: (component: Type<unknown>) => void;
const late = new Promise<Type<unknown>>((resolve) => (arrive = resolve));

const stock = signal(3);
const ordered: number[] = [];

@Component({
  selector: 'qz-order',
  template: '<b>{{ atStart }}, {{ stock() }}</b>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class OrderComponent implements OnInit {
  readonly stock = input.required<number>();
  readonly done = output<number>();
  atStart = 0;

  ngOnInit(): void {
    // A required input throws when read without a value, so this fails unless the outlet sets it
    // before the first change detection. The output sent below is heard only if the outlet has
    // subscribed by then.
    this.atStart = this.stock();
    this.done.emit(this.atStart);
  }
}

const showing = (type: Type<unknown>) => screen(() => Promise.resolve(type));
/**
 * Read at each load of the far screen, so a retry can succeed where the first attempt was refused.
 */
let isLineUp = false;
const TABLE: readonly State[] = [
  { name: 'core', url: '/', screen: showing(GroupComponent) },
  { name: 'core.home', url: '/home', screen: showing(NoteComponent) },
  { name: 'core.product', url: '/product/:id?{query:json}', params: { text: null }, screen: showing(NoteComponent) },
  {
    name: 'order',
    url: '/order',
    screen: screen(
      () => Promise.resolve(OrderComponent),
      () => ({ inputs: { stock }, outputs: { done: (count) => ordered.push(count) } }),
    ),
  },
  {
    name: 'far',
    url: '/far',
    screen: screen(() => (isLineUp ? Promise.resolve(NoteComponent) : Promise.reject(new Error('offline')))),
  },
  { name: 'slow', url: '/slow', screen: screen(() => late) },
  { name: 'form', url: '/form', cache: false, screen: showing(NoteComponent) },
  ...['about', 'recipes', 'events', 'store', 'terms'].map((name) => ({
    name,
    url: `/${name}`,
    screen: showing(NoteComponent),
  })),
];

let page: Shown<ScreenOutletComponent>;
let states: States;
/**
 * Kept screens stay in the document, only hidden, so their titles are filtered out. Comparing the
 * whole list also fails when two screens are visible at once.
 */
const opened = (text: string) =>
  vi.waitFor(() => {
    const shown = [...page.element.querySelectorAll('b')].filter((title) => title.checkVisibility());
    expect(shown.map((title) => title.textContent.trim())).toEqual([text]);
  });
/**
 * Writes to the element alone and to no state, so the text lasts just as long as the element does.
 */
const type = (text: string) => {
  const shown = [...page.element.querySelectorAll('input')].find((one) => one.checkVisibility())!;
  shown.value = text;
};
const typed = () => [...page.element.querySelectorAll('input')].find((one) => one.checkVisibility())!.value;

beforeEach(async () => {
  openPage({}, '#/home');
  states = TestBed.inject(States);
  states.addsEntries = true;
  states.register(...TABLE);
  // Follows before the start, so that the history is already listening when the first screen
  // opens.
  TestBed.inject(ScreenHistory).follow();
  page = show(ScreenOutletComponent);
  states.start();
  await opened('core.home');
});

describe('kept screens', () => {
  it('come back as they were left, unless they are opened anew or somebody else has come', async () => {
    type('half a thought');
    // Three resting side pages are kept besides the one shown. Opening terms makes four (about,
    // recipes, events, store), so about is destroyed; going home then rests terms as well and
    // pushes out recipes. Home lies in the core screen, which holds others and is not counted.
    for (const name of ['about', 'recipes', 'events', 'store', 'terms']) {
      states.go(name);
      await opened(name);
      type(name);
    }
    states.go('core.home');
    await opened('core.home');
    expect(typed(), 'home outlives any number of side pages').toBe('half a thought');
    states.go('terms');
    await opened('terms');
    expect(typed()).toBe('terms');
    states.go('about');
    await opened('about');
    expect(typed(), 'the oldest side pages are gone').toBe('');

    // Terms is already the active screen here. Without renew the outlet would find it under its
    // key and leave it as it is.
    states.go('terms', {}, { renew: 'screen' });
    await opened('terms');
    expect(typed()).toBe('');
    states.setTitle('Terms of Store 1');
    states.go('core.home', {}, { renew: 'all' });
    await opened('core.home');
    expect(typed()).toBe('');
    states.go('terms');
    expect(states.title()).not.toContain('Store 1');
    // Terms is left again before its code can arrive, so the outlet must not open it late.
    states.go('core.home');
    await opened('core.home');
    // Hidden titles count here too: neither the screens kept before the renewal nor terms may
    // remain.
    expect(page.element.querySelectorAll('b')).toHaveLength(1);
  });

  it('are made anew at each entry where the table says so', async () => {
    states.go('form');
    await opened('form');
    type('4111');
    states.go('core.home');
    await opened('core.home');
    // The text of hidden elements is included, so this tells a destroyed screen from one that
    // merely rests.
    expect(page.element.textContent).not.toContain('form');
  });
});

it('gives a component its inputs before it starts, keeps them up to date, and hears it', async () => {
  states.go('order');
  await opened('3, 3');
  expect(ordered).toEqual([3]);
  stock.set(2);
  await opened('3, 2');
});

it('shows no screen under the title of another one whose code is long on its way', async () => {
  states.go('slow');
  // Home stays visible until the outlet's limit of 1000 ms has passed; then it is hidden and the
  // spinner takes its place.
  await vi.waitFor(() => expect(page.element.querySelector('b')!.checkVisibility()).toBe(false));
  await expect.element(browser.getByRole('status', { name: 'Loading' })).toBeVisible();
  arrive(NoteComponent);
  await opened('slow');
});

it('says when the code of a screen does not come, and opens it at another try', async () => {
  // The outlet moves the focus into a new screen only if it has been inside before, which the last
  // check of this test relies on.
  page.element.querySelector('input')!.focus();
  states.go('far');
  const again = browser.getByRole('button', { name: 'Try again' });
  await expect.element(again).toBeVisible();
  expect(page.element.querySelector('b')!.checkVisibility(), 'no other screen stands in its place').toBe(false);
  isLineUp = true;
  await again.click();
  await opened('far');
  await expect.element(again).not.toBeInTheDocument();
  // The first attempt still asks for itself, and must not open the screen twice.
  window.dispatchEvent(new Event('online'));
  // A second copy would make the visible titles far and far, and the comparison with one title
  // would fail.
  await opened('far');
  expect(page.element.contains(document.activeElement)).toBe(true);
});

describe('addresses', () => {
  it('bring back what a screen was opened with, though it does not fit into them', async () => {
    states.go('core.product', { id: 7, text: 'Pinot', unknown: 1 });
    await opened('core.product Pinot');
    // The address carries only the id, so the text seen after going back cannot have been read
    // from it.
    expect(location.hash).toBe('#/product/7');
    states.go('about');
    await opened('about');
    history.back();
    await opened('core.product Pinot');
  });

  // In turn: a query left unescaped, an escaped one whose %2B must become a plus and not a space,
  // and a stray percent sign with broken JSON, where the id must still come through. Ids read from
  // an address are strings.
  it.each([
    ['/product/8?query={"view":"Beer & Cider, 100%"}', { id: '8', query: { view: 'Beer & Cider, 100%' } }],
    ['/product/a%20b?query=%7B%22view%22%3A%22a%2Bb%22%7D', { id: 'a b', query: { view: 'a+b' } }],
    ['/product/100%?query={', { id: '100%' }],
  ])('are read however the page around wrote them: %s', async (address, params) => {
    location.hash = address;
    await vi.waitFor(() => expect(states.current().params).toMatchObject(params));
  });

  it('stay with the screen when a guard does', async () => {
    states.guard(({ to }) => (to === 'form' ? false : undefined));
    location.hash = '#/form';
    // The browser has changed the address before the guard is asked, so it has to be put back.
    await vi.waitFor(() => expect(location.hash).toBe('#/home'));
    expect(states.current().name).toBe('core.home');
  });

  it('take no step in the history of the page around a frame', () => {
    states.addsEntries = false;
    const push = vi.spyOn(history, 'pushState');
    states.go('about');
    expect(location.hash).toBe('#/about');
    expect(push).not.toHaveBeenCalled();
  });
});
