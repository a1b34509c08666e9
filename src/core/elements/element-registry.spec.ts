/*
 * Puts a small component on the page as a real custom element and checks it from outside, through
 * attributes, properties, DOM events and removal. Each test takes a fresh name, creates and
 * defines the element in the order under test, attaches it and mostly waits with `settled`. Tests
 * that create before they define cover an element which the page already holds. `changes` and
 * `greetedAlone` are shared by all tests, so whoever counts in `changes` empties it first.
 */
import {
  ChangeDetectionStrategy,
  Component,
  EnvironmentInjector,
  OnChanges,
  SimpleChanges,
  input,
  output,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { defineElement } from './element-registry';

const changes: SimpleChanges[] = [];
const greetedAlone = vi.fn();

@Component({
  selector: 'qz-greeting',
  template: `<p>{{ greeting() }}, {{ shownName() }}</p>
    <button (click)="greeted.emit(shownName())">Greet</button><ng-content />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class GreetingComponent implements OnChanges {
  /**
   * Written as attribute names, though setting the property `shownName` meets `shown-name` as
   * well.
   */
  static readonly needs = ['shown-name', 'greeting or shown-name'];

  readonly greeting = input('Hello');
  readonly shownName = input('');
  readonly greeted = output<string>();
  /**
   * Keyed by the output's name; the function gets the emitted value.
   */
  readonly unheard = { greeted: greetedAlone };

  ngOnChanges(change: SimpleChanges): void {
    changes.push(change);
  }
}

type Greeting = HTMLElement & { greeting: string; shownName: string };
/**
 * Waits `ms`, then for a frame, then for one more timer, so that work queued for either has run.
 */
const settled = (ms = 0) =>
  new Promise<void>((done) => setTimeout(() => requestAnimationFrame(() => setTimeout(done)), ms));

describe('custom element', () => {
  // A window defines each name once, and each test has services of its own.
  let name = 'greeting';
  const create = () => document.createElement(`qz-elements.${name}`) as Greeting;
  const define = () => defineElement(GreetingComponent, name, TestBed.inject(EnvironmentInjector));
  // The first test gets `qz-elements.greeting-again`, the second
  // `qz-elements.greeting-again-again`.
  beforeEach(() => {
    name += '-again';
  });

  it('does by itself what nobody on the page listens to, or has taken over', async () => {
    const early = create();
    let isTaken = true;
    early.addEventListener('greeted', (event) => isTaken && event.preventDefault());
    document.body.append(early);
    define();
    await settled();
    const greet = () => early.querySelector('button')!.click();
    greet();
    expect(greetedAlone).not.toHaveBeenCalled();
    isTaken = false;
    greet();
    expect(greetedAlone).toHaveBeenCalledExactlyOnceWith('');
    // Added after the definition, this listener keeps the count at one by its mere presence; the
    // one added before had to call `preventDefault`.
    early.addEventListener('greeted', () => undefined);
    greet();
    expect(greetedAlone).toHaveBeenCalledOnce();
    early.remove();
    await settled(20);
  });

  it('keeps what the page set before the element was defined', async () => {
    const early = create();
    // Before the definition this makes a plain property of the object, which would hide an
    // accessor of the class later.
    early.shownName = 'Ada';
    early.setAttribute('greeting', 'Welcome');
    document.body.append(early);
    define();
    await settled();
    expect(early.textContent).toContain('Welcome, Ada');
    early.removeAttribute('greeting');
    // A removed attribute arrives as null; the input does not return to "Hello".
    expect(early.greeting).toBeNull();
    early.remove();
    await settled(20);
  });

  it('hands on the focus of what the page had shown until then', async () => {
    const early = create();
    early.innerHTML = '<p><a href="/shop">Shop</a></p>';
    document.body.append(early);
    early.querySelector('a')!.focus();
    define();
    await settled();
    // Had the focused link merely vanished, the focus would be on the body, which `early` does not
    // contain.
    expect(early.contains(document.activeElement)).toBe(true);
    early.remove();
    await settled(20);
  });

  it('takes attributes as text and several inputs as one change', async () => {
    define();
    const element = create();
    element.setAttribute('shown-name', 'Grace');
    document.body.append(element);
    // Nothing is awaited before this, so attaching has to render at once.
    expect(element.textContent).toContain('Hello, Grace');

    // Drops the record of the first rendering; the two assignments below must then add a single
    // entry with both names.
    changes.length = 0;
    element.greeting = 'Bye';
    element.shownName = 'Alan';
    await settled();
    expect(element.textContent).toContain('Bye, Alan');
    expect(changes.map((change) => Object.keys(change).sort())).toEqual([['greeting', 'shownName']]);
  });

  it('says in the console what it lacks, once the page has had time to give it', () => {
    vi.useFakeTimers();
    const warn = vi.spyOn(console, 'warn').mockReturnValue(undefined);
    define();
    const [card, ...others] = [create(), create(), create(), create()];
    others[0]!.setAttribute('shown-name', 'Ada');
    others[2]!.append(document.createElement('p'));
    document.body.append(card!, ...others);
    others[1]!.greeting = 'Welcome';
    others[1]!.shownName = 'Grace';
    vi.advanceTimersByTime(3000);
    // One entry means that three stay silent: one has the attribute, one got properties after it
    // was attached, one holds a child.
    expect(warn.mock.calls.flat()).toEqual([expect.stringMatching(`${name} .* it has no shown-name$`)]);
    vi.useRealTimers();
  });

  it('shows what its page put inside, but not what a copy brings along, since nothing happens when that is clicked', () => {
    define();
    const element = create();
    element.append('Loading');
    document.body.append(element);
    expect(element.textContent).toContain('Loading');
    const copy = element.cloneNode(true) as Greeting;
    document.body.append(copy);
    // The clone brings a rendered button and then renders its own, so one is left only if the
    // copied one goes.
    expect(copy.querySelectorAll('button')).toHaveLength(1);
    expect(copy.textContent).not.toContain('Loading');
  });

  it.each(['it', 'what it stands in'])('lives on after the page took %s out and put it back', async (taken) => {
    define();
    const element = create();
    const drawer = document.createElement('section');
    drawer.append(element, 'Close');
    const moved = taken === 'it' ? element : drawer;
    const heard: string[] = [];
    element.addEventListener('greeted', (event) => heard.push((event as CustomEvent<string>).detail));
    element.shownName = 'Mary';

    // One click a round gives three times "Mary". The pauses let it return almost at once and
    // after 30 ms; a second subscription would show as an extra entry.
    for (const pause of [0, 30, 30]) {
      document.body.append(moved);
      element.querySelector('button')!.click();
      moved.remove();
      await settled(pause);
    }
    document.body.append(moved);
    element.shownName = 'Joan';
    await settled();
    element.querySelector('button')!.click();

    expect(element.querySelectorAll('p')).toHaveLength(1);
    expect(element.textContent).toContain('Hello, Joan');
    expect(heard).toEqual(['Mary', 'Mary', 'Mary', 'Joan']);
    expect(drawer.lastChild).toHaveProperty('data', 'Close');
  });
});
