import {
  ChangeDetectionStrategy,
  Component,
  type ComponentRef,
  DestroyRef,
  ElementRef,
  InjectionToken,
  Injector,
  type OutputRef,
  type Type,
  ViewContainerRef,
  ViewEncapsulation,
  effect,
  inject,
  runInInjectionContext,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { lateFiles } from '../core/elements/preload-chunks';
import { isFocusFree } from '../shared/focus-place';
import { loadPatiently } from '../shared/load-patiently';
import { SpinnerComponent } from '../kit/display/spinner.component';
import { LoadFailureComponent } from '../kit/state/load-failure.component';
import { Logger } from '../shared/logger';
import { type Params, type State, screenKey } from './state';
import { type ShownState, States } from './states';

/** The screen that a component lies in. */
export interface OpenScreen {
  readonly state: State;
  /** As the screen was opened; a kept screen keeps its own. */
  readonly params: Params;
  readonly depth: number;
  holdsScreens: boolean;
}
export const OPEN_SCREEN = new InjectionToken<OpenScreen>('open screen');

/** For this long the screen before may stand under the title of the next one. Then it would pass for that. */
const LATE_MS = 1000;

const NOT_LOADED = 'This page could not be loaded. Please check your connection.';

/** A phone has the memory for some screens to come back to, and not for all. */
const KEPT_SCREENS = 3;

interface Page {
  readonly key: string;
  readonly screen: OpenScreen;
  readonly component: ComponentRef<unknown>;
  readonly element: HTMLElement;
}

/**
 * Shows the state at this depth of the table, and keeps the last screens as they were left: their lists, their scroll
 * position, what was typed. A kept screen rests: nothing in it is drawn until it comes back.
 */
@Component({
  selector: 'qz-screens',
  imports: [LoadFailureComponent, SpinnerComponent],
  template: `
    <ng-container #place />
    @if (missing(); as missed) {
      <qz-load-failure [reason]="missed.reason" (again)="missed.retry()" />
    } @else if (isEmpty()) {
      <qz-spinner role="status" aria-label="Loading" />
    }
  `,
  styleUrl: './screen-outlet.component.css',
  // The screens are not part of its template.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScreenOutletComponent {
  private readonly place = viewChild.required('place', { read: ViewContainerRef });
  private readonly states = inject(States);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly around = inject(OPEN_SCREEN, { optional: true });
  private readonly depth = this.around ? this.around.depth + 1 : 0;

  /** The oldest visit first. */
  private pages: Page[] = [];
  private active?: Page;
  private opened?: ShownState;
  /** Counts the openings: what an earlier one still loads is ignored. */
  private turn = 0;
  /** Whether the keyboard was in here. With its button gone, or waiting, it would start over at the top of the page. */
  private hadFocus = false;

  /** Whether the first screen, or the one after a missing one, is still on its way. */
  protected readonly isEmpty = signal(true);
  /** Why the code of the opened screen did not come, and what asks for it again. */
  protected readonly missing = signal<{ readonly reason: string; retry(): void } | undefined>(undefined);

  constructor() {
    if (this.around) this.around.holdsScreens = true;
    this.host.addEventListener('focusin', () => (this.hadFocus = true));
    effect(() => {
      const chain = this.states.chain();
      const shown = chain[this.depth];
      const isMine = !this.around || chain[this.depth - 1]?.state === this.around.state;
      const place = this.place();
      if (shown && isMine) untracked(() => void this.open(shown, place, chain.length === this.depth + 1));
    });
    inject(DestroyRef).onDestroy(() => this.turn++);
  }

  /** The present screen stays while the code of the next one comes, unless that takes long. */
  private async open(shown: ShownState, place: ViewContainerRef, isLast: boolean): Promise<void> {
    if (this.opened === shown) return;
    this.opened = shown;
    const turn = ++this.turn;
    this.missing.set(undefined);
    const { state, params, renew } = shown;
    // A screen that holds others is the same one, whichever of them it was opened for.
    const key = isLast && !state.followsParams ? screenKey(state.name, params) : state.name;
    const kept = renew ? undefined : this.pages.find((page) => page.key === key);
    if (kept && kept === this.active) return;
    const makeRoom = (): void => {
      if (turn !== this.turn) return;
      this.leave();
      this.isEmpty.set(true);
    };
    const sayMissing = (): void => {
      if (turn !== this.turn) return;
      makeRoom();
      const retry = () => {
        this.opened = undefined;
        void this.open(shown, place, isLast);
      };
      this.missing.set({ reason: lateFiles.goneBecause ?? NOT_LOADED, retry });
    };
    const late = setTimeout(makeRoom, LATE_MS);
    try {
      const type = kept ? undefined : await loadPatiently(state.screen.load, sayMissing);
      clearTimeout(late);
      if (turn !== this.turn) return;
      const page = kept ?? this.create(type!, { state, params, depth: this.depth, holdsScreens: false }, key, place);
      this.leave();
      if (renew) this.drop((other) => renew === 'all' || other.key === key);
      this.enter(page);
      const isElsewhere = !isFocusFree() && !this.host.contains(document.activeElement);
      if (this.hadFocus && !isElsewhere) page.element.focus({ preventScroll: true });
    } catch (failure) {
      Logger.error(`The screen ${state.name} could not be opened`, failure);
      sayMissing();
    }
  }

  private create(type: Type<unknown>, screen: OpenScreen, key: string, place: ViewContainerRef): Page {
    const injector = Injector.create({
      parent: this.injector,
      providers: [{ provide: OPEN_SCREEN, useValue: screen }],
    });
    const { inputs = {}, outputs = {} } = runInInjectionContext(
      injector,
      () => screen.state.screen.connect?.(screen.params) ?? {},
    );
    const component = place.createComponent(type, { injector });
    for (const [name, read] of Object.entries(inputs)) {
      // It may need them as soon as it starts; the effect, which rests and ends with the screen, comes later.
      component.setInput(name, read());
      effect(() => component.setInput(name, read()), { injector: component.injector });
    }
    for (const [name, hear] of Object.entries(outputs)) {
      (component.instance as Record<string, OutputRef<never>>)[name]!.subscribe(hear);
    }
    const element = component.location.nativeElement as HTMLElement;
    element.classList.add('qz-screen');
    element.tabIndex = -1;
    return { key, screen, component, element };
  }

  private enter(page: Page): void {
    this.active = page;
    this.isEmpty.set(false);
    this.missing.set(undefined);
    page.element.hidden = false;
    page.component.changeDetectorRef.reattach();
    this.pages = [...this.pages.filter((other) => other !== page), page];
    // Home, its lists and their scroll position lie in a screen that holds others: side pages must not push it out.
    const counted = this.pages.filter((other) => other !== page && !other.screen.holdsScreens);
    const surplus = new Set(counted.slice(0, Math.max(0, counted.length - KEPT_SCREENS)));
    this.drop((other) => surplus.has(other));
  }

  private leave(): void {
    const page = this.active;
    if (!page) return;
    this.active = undefined;
    page.element.hidden = true;
    page.component.changeDetectorRef.detach();
    if (page.screen.state.cache === false) this.drop((other) => other === page);
  }

  private drop(isDropped: (page: Page) => boolean): void {
    const dropped = this.pages.filter(isDropped);
    this.pages = this.pages.filter((page) => !dropped.includes(page));
    for (const { component } of dropped) component.destroy();
  }
}
