import {
  type ComponentRef,
  Directive,
  type InputSignalWithTransform,
  type OutputRef,
  type Type,
  ViewContainerRef,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';

type Members = Readonly<Record<string, unknown>>;
type Listeners = Readonly<Record<string, (told: never) => void>>;

/** Values for the inputs of a component that stands in a table, but for those that its place gives by itself. */
export type InputsOf<C, Given extends string = never> = {
  readonly [
    K in keyof C as C[K] extends InputSignalWithTransform<infer _Read, infer _Given> ? Exclude<K, Given> : never
  ]?: C[K] extends InputSignalWithTransform<infer _Read, infer Value> ? Value : never;
};

/** Listeners for its outputs. */
export type ListenersOf<C> = {
  readonly [K in keyof C as C[K] extends OutputRef<infer _Told> ? K : never]?: C[K] extends OutputRef<infer Told>
    ? (told: Told) => void
    : never;
};

/**
 * Shows a component whose code was loaded on demand: the framework's own `@defer` would cost every page two kilobytes.
 */
@Directive({ selector: '[qzLateComponent]' })
export class LateComponentDirective {
  readonly component = input.required<Type<unknown>>({ alias: 'qzLateComponent' });
  readonly inputs = input<Members>({});
  readonly listeners = input<Listeners>({});

  private readonly view = inject(ViewContainerRef);
  private shown?: ComponentRef<unknown>;

  constructor() {
    effect(() => {
      const [type, members] = [this.component(), this.inputs()];
      untracked(() => {
        if (this.shown?.componentType !== type) this.show(type);
        for (const [name, value] of Object.entries(members)) this.shown!.setInput(name, value);
      });
    });
  }

  private show(type: Type<unknown>): void {
    this.view.clear();
    this.shown = this.view.createComponent(type);
    const outputs = this.shown.instance as Record<string, OutputRef<never>>;
    for (const name of Object.keys(this.listeners())) {
      outputs[name]!.subscribe((told) => this.listeners()[name]?.(told));
    }
  }
}
