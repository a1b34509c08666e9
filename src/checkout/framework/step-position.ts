import { Injectable, computed, linkedSignal, signal } from '@angular/core';

interface Move {
  /** The step to open; none closes them all. */
  readonly to?: string;
  /** The step whose successor is to open. It may still be on its way: a checkout lays out its steps as it learns more. */
  readonly after?: string;
}

const START: Move = { after: '' };

/** Which step of a checkout is open. Strategies lead the shopper on; the accordion follows. */
@Injectable()
export class StepPosition {
  private readonly move = signal(START);
  /** The steps that can be opened, in their order. */
  private readonly steps = signal<readonly string[]>([]);

  readonly current = linkedSignal<{ move: Move; steps: readonly string[] }, string | undefined>({
    source: () => ({ move: this.move(), steps: this.steps() }),
    computation: ({ move, steps }, before) => {
      // Steps that appear before the open one must not take its place.
      if (before?.source.move === move && before.value !== undefined && steps.includes(before.value)) {
        return before.value;
      }
      if (move.after === undefined) return steps.find((step) => step === move.to);
      const place = steps.indexOf(move.after);
      return place < 0 && move.after ? undefined : steps[place + 1];
    },
  }).asReadonly();
  /** Whether the shopper has begun to go through the steps. */
  readonly hasMoved = computed(() => this.move() !== START);
  /** The step that the shopper was done with when the checkout led him on. */
  readonly left = computed(() => this.move().after);

  layOut(steps: readonly string[]): void {
    this.steps.set(steps);
  }

  open(step: string | undefined): void {
    this.move.set({ to: step });
  }

  moveOn(after: string): void {
    this.move.set({ after });
  }
}
