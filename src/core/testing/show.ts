import { type InputSignalWithTransform, type OutputRef, type Type, isSignal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { onTestFinished } from 'vitest';

type InputKeys<T> = {
  [K in keyof T]: T[K] extends InputSignalWithTransform<infer _Read, infer _Given> ? K : never;
}[keyof T];
type OutputKeys<T> = Exclude<
  { [K in keyof T]: T[K] extends OutputRef<infer _Told> ? K : never }[keyof T],
  InputKeys<T>
>;

/** What a template may bind to a component's inputs. */
export type Inputs<T> = {
  readonly [K in InputKeys<T>]?: T[K] extends InputSignalWithTransform<infer _Read, infer Given> ? Given : never;
};

/** Who listens to a component's outputs. */
export type Listeners<T> = {
  readonly [K in OutputKeys<T>]?: T[K] extends OutputRef<infer Told> ? (told: Told) => void : never;
};

export interface Shown<T> {
  readonly component: T;
  readonly element: HTMLElement;
  /** Binds other values, as the host's template does when its data have changed. */
  give(inputs: Inputs<T>): void;
  /** Waits until all is drawn. Only what must not appear needs it: for everything else, wait as a user does. */
  settled(): Promise<void>;
  remove(): void;
}

/** Puts a component on the page until the test ends. Its inputs and outputs are bound by name, as in a template. */
export function show<T>(component: Type<T>, bindings: Inputs<T> & Listeners<T> = {}): Shown<T> {
  const fixture = TestBed.createComponent(component, { inferTagName: true });
  const element = fixture.nativeElement as HTMLElement;
  // By its id the framework would take the element away as soon as the test shows another one.
  element.removeAttribute('id');
  const shown: Shown<T> = {
    component: fixture.componentInstance,
    element,
    give: (inputs) => Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value)),
    settled: async () => void (await fixture.whenStable()),
    remove: () => {
      fixture.destroy();
      element.remove();
    },
  };
  onTestFinished(() => element.remove());
  for (const [name, value] of Object.entries(bindings)) {
    const member: unknown = Reflect.get(shown.component as object, name);
    if (isSignal(member)) fixture.componentRef.setInput(name, value);
    else (member as OutputRef<unknown>).subscribe(value as (told: unknown) => void);
  }
  return shown;
}
