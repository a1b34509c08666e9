import { Injectable, inject } from '@angular/core';
import { type Params, screenKey } from './state';
import { States, type Transition } from './states';

export interface ScreenVisit {
  readonly name: string;
  readonly params: Params;
}

/** The screens that back navigation walks through: not the browser's history, which a frame does not even have. */
@Injectable({ providedIn: 'root' })
export class ScreenHistory {
  private readonly states = inject(States);
  private visits: ScreenVisit[] = [];
  private place = -1;
  private target?: ScreenVisit;
  private forgetsOthers = false;

  /** Listeners and guards that come before this still find the screen that is being left as the current one. */
  follow(): void {
    this.states.onTransition((transition) => this.record(transition));
  }

  get current(): ScreenVisit | undefined {
    return this.visits[this.place];
  }

  get previous(): ScreenVisit | undefined {
    return this.visits[this.place - 1];
  }

  back(steps = 1): boolean {
    const visit = this.visits[Math.max(0, this.place - steps)];
    if (!visit || visit === this.current) return false;
    this.target = visit;
    const left = this.states.go(visit.name, visit.params, { replace: true });
    this.target = undefined;
    return left;
  }

  /** One step back then leads to the screen before it. */
  removePrevious(): void {
    if (this.place > 0) this.visits.splice(--this.place, 1);
  }

  /** From the next screen nothing leads back. */
  startWithNext(): void {
    this.forgetsOthers = true;
  }

  private record({ to, params }: Transition): void {
    const key = screenKey(to, params);
    const isNear = (visit?: ScreenVisit) => visit && screenKey(visit.name, visit.params) === key;
    const near = [this.place, this.place - 1, this.place + 1].find((place) => isNear(this.visits[place]));
    // A guard may have led elsewhere.
    const known = isNear(this.target) ? this.visits.indexOf(this.target!) : (near ?? -1);
    if (known >= 0) this.place = known;
    else this.visits.splice(++this.place, Infinity, { name: to, params });
    if (this.forgetsOthers) {
      this.visits = [this.visits[this.place]!];
      this.place = 0;
      this.forgetsOthers = false;
    }
  }
}
