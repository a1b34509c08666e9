import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { runAll } from '../core/state/callbacks';
import { Logger } from '../shared/logger';
import { isMainWindow } from '../shared/page-elements';
import { type Params, type State, screenKey } from './state';
import { StateAddress } from './state-address';

export interface GoOptions {
  /** Writes over the present entry of the browser's history. */
  readonly replace?: boolean;
  /** `screen`: a kept screen is made anew. `all`: every kept screen goes, as it must when another customer comes. */
  readonly renew?: 'screen' | 'all';
  /** Nobody has asked for it, so what has been opened over the screens stays open. */
  readonly isUnasked?: boolean;
}
export interface Target extends GoOptions {
  readonly name: string;
  readonly params?: Params;
}
export interface Transition extends Pick<GoOptions, 'isUnasked'> {
  readonly from: string;
  readonly to: string;
  readonly params: Params;
}
/** One state on the screen; a parent stays the same while its children change. */
export interface ShownState {
  readonly state: State;
  readonly params: Params;
  readonly renew?: GoOptions['renew'];
}
type Guard = (transition: Transition) => false | Target | undefined;

/** More steps back than anyone takes. Older ones are read from the address. */
const REMEMBERED_VISITS = 50;

/** The table of screens. Screens open one another by name, with parameters that need not fit into an address. */
@Injectable({ providedIn: 'root' })
export class States {
  private readonly table = new Map<string, { state: State; line: readonly State[]; address: StateAddress }>();
  private readonly ends = inject(DestroyRef);
  private readonly guards: Guard[] = [];
  private readonly listeners: ((transition: Transition) => void)[] = [];
  private readonly shown = signal<readonly ShownState[]>([]);
  private readonly titles = signal<Readonly<Record<string, string>>>({});

  /** What the entries of the browser's history have opened. */
  private readonly visits = new Map<number, Target>();
  /** Begins at the clock, so that a page loaded again does not take entries of its former life for its own. */
  private visit = Date.now();

  /** The shown state behind its parents. */
  readonly chain = this.shown.asReadonly();
  readonly current = computed(() => {
    const last = this.shown().at(-1);
    return { name: last?.state.name ?? '', params: last?.params ?? {} };
  });
  readonly title = computed(() => {
    const { name, params } = this.current();
    return this.titles()[screenKey(name, params)] ?? (params['title'] as string | null | undefined) ?? '';
  });

  /** Where an address leads that no state knows. */
  otherwise = '/';
  /** A frame's entries would stand beside those of the page around it, and each screen would cost two steps back. */
  addsEntries = isMainWindow();

  register(...states: readonly State[]): void {
    for (const state of states) {
      const parent = this.table.get(state.parent ?? state.name.slice(0, Math.max(0, state.name.lastIndexOf('.'))));
      const line = [...(parent?.line ?? []), state];
      const url = line.map((one, place) => (place < line.length - 1 ? one.url.replace(/\/$/, '') : one.url)).join('');
      this.table.set(state.name, { state, line, address: new StateAddress(url) });
    }
  }

  /** As it was registered, with whatever else its page has written there. */
  row(name: string): State | undefined {
    return this.table.get(name)?.state;
  }

  /** Asked before every transition: `false` stays, a target leads elsewhere. */
  guard(guard: Guard): void {
    this.guards.push(guard);
  }

  onTransition(listener: (transition: Transition) => void): void {
    this.listeners.push(listener);
  }

  /** The title is no parameter: a new one would make a new screen. */
  setTitle(title: string): void {
    const { name, params } = this.current();
    this.titles.update((titles) => ({ ...titles, [screenKey(name, params)]: title }));
  }

  /** Says whether the screen, or the one that a guard chose instead, is shown. */
  go(name: string, given: Params = {}, options: GoOptions = {}): boolean {
    const row = this.table.get(name);
    if (!row) {
      Logger.error(`There is no screen named ${name}`);
      return false;
    }
    const params = this.declared(row.line, row.address, given);
    const from = this.current();
    if (!options.renew && screenKey(from.name, from.params) === screenKey(name, params)) return true;
    const transition = { from: from.name, to: name, params, isUnasked: options.isUnasked };
    for (const guard of this.guards) {
      const answer = guard(transition);
      if (answer === false) return false;
      if (answer) return this.go(answer.name, answer.params, answer);
    }
    this.remember({ name, params }, row.address.write(params), options.replace || !from.name);
    // Screens have named themselves after what another customer, or another store, has.
    if (options.renew === 'all') this.titles.set({});
    this.show(row.line, params, options.renew);
    runAll(this.listeners, transition);
    return true;
  }

  /** Follows the page's address: at the start, on back and forward, and when the page around a frame changes it. */
  start(): void {
    const followHistory = ({ state }: PopStateEvent) => {
      const known = this.visits.get((state as { visit?: number } | null)?.visit ?? 0);
      if (known) this.follow(known);
      else this.openAddress();
    };
    window.addEventListener('popstate', followHistory);
    this.ends.onDestroy(() => window.removeEventListener('popstate', followHistory));
    this.openAddress();
  }

  private openAddress(): void {
    const address = window.location.hash.slice(1) || '/';
    const target = this.find(address) ?? this.find(this.otherwise);
    if (target) this.follow(target);
  }

  /** The browser has changed the address already. Where a guard stays, it has to change back. */
  private follow({ name, params }: Target): void {
    if (this.go(name, params, { replace: true })) return;
    const { name: shown, params: kept } = this.current();
    const row = this.table.get(shown);
    if (row) this.remember({ name: shown, params: kept }, row.address.write(kept), true);
  }

  private find(address: string): Target | undefined {
    for (const { state, address: pattern } of this.table.values()) {
      const params = pattern.read(address);
      if (params) return { name: state.name, params };
    }
    return undefined;
  }

  private declared(line: readonly State[], address: StateAddress, given: Params): Params {
    const defaults = Object.assign({}, ...line.map((state) => state.params)) as Params;
    const names = new Set([...Object.keys(defaults), ...address.parameterNames]);
    const known = Object.entries(given).filter(([name, value]) => names.has(name) && value !== undefined);
    return { ...defaults, ...Object.fromEntries(known) };
  }

  private remember(target: Target, address: string, replace = false): void {
    this.visits.set(++this.visit, target);
    for (const old of [...this.visits.keys()].slice(0, -REMEMBERED_VISITS)) this.visits.delete(old);
    const write = replace || !this.addsEntries ? 'replaceState' : 'pushState';
    window.history[write]({ ...window.history.state, visit: this.visit }, '', `#${address}`);
  }

  private show(line: readonly State[], params: Params, renew: GoOptions['renew']): void {
    const before = this.shown();
    this.shown.set(
      line.map((state, place) => {
        const isParent = place < line.length - 1;
        const stays = isParent && renew !== 'all' && before[place]?.state === state;
        return stays ? before[place]! : { state, params, renew: isParent && renew !== 'all' ? undefined : renew };
      }),
    );
  }
}
