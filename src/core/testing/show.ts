import { type InputSignalWithTransform, type OutputRef, type Type, isSignal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { onTestFinished } from 'vitest';

type Binding<Member> =
  Member extends InputSignalWithTransform<infer _Read, infer Given>
    ? Given
    : Member extends OutputRef<infer Told>
      ? (told: Told) => void
      : never;

/** What a template may bind on a component: values for its inputs, listeners for its outputs. */
export type Bindings<T> = {
  readonly [K in keyof T as [Binding<T[K]>] extends [never] ? never : K]?: Binding<T[K]>;
};

export interface Shown<T> {
  readonly component: T;
  readonly element: HTMLElement;
  /** Binds other values, as the host's template does when its data have changed. */
  give(bindings: Bindings<T>): void;
  /** Waits until all is drawn. Only what must not appear needs it: for everything else, wait as a user does. */
  settled(): Promise<void>;
  remove(): void;
}

/** Puts a component on the page until the test ends. Its inputs and outputs are bound by name, as in a template. */
export function show<T>(type: Type<T>, bindings: Bindings<T> = {}): Shown<T> {
  const fixture = TestBed.createComponent(type, { inferTagName: true });
  const component = fixture.componentInstance;
  const element = fixture.nativeElement as HTMLElement;
  // By its id the framework would take the element away as soon as the test shows another one.
  element.removeAttribute('id');
  onTestFinished(() => element.remove());

  const give = (given: Bindings<T>) => {
    for (const [name, value] of Object.entries(given)) {
      const member = component[name as keyof T];
      if (isSignal(member)) fixture.componentRef.setInput(name, value);
      else (member as OutputRef<unknown>).subscribe(value as (told: unknown) => void);
    }
  };
  give(bindings);
  return {
    component,
    element,
    give,
    settled: async () => void (await fixture.whenStable()),
    remove: () => {
      fixture.destroy();
      element.remove();
    },
  };
}
