import type { InputSignalWithTransform, OutputEmitterRef, Type } from '@angular/core';

export type Params = Readonly<Record<string, unknown>>;

/** What a component takes: each input as a function that is read again whenever something in it changes. */
type InputsOf<C> = {
  readonly [
    K in keyof C as C[K] extends InputSignalWithTransform<infer _R, infer _W> ? K : never
  ]?: C[K] extends InputSignalWithTransform<infer _R, infer W> ? () => W : never;
};
type OutputsOf<C> = {
  readonly [K in keyof C as C[K] extends OutputEmitterRef<infer _T> ? K : never]?: C[K] extends OutputEmitterRef<
    infer T
  >
    ? (value: T) => void
    : never;
};
export type Connections = Readonly<Record<string, (value?: never) => unknown>>;

export interface Screen {
  readonly load: () => Promise<Type<unknown>>;
  readonly connect: ((params: Params) => { inputs?: Connections; outputs?: Connections }) | undefined;
}

/**
 * A component as a screen. Its code arrives when the screen is first opened.
 *
 * @param connect gives its inputs and hears its outputs; it may `inject` services
 */
export const screen = <C>(
  load: () => Promise<Type<C>>,
  connect?: (params: Params) => { readonly inputs?: InputsOf<C>; readonly outputs?: OutputsOf<C> },
): Screen => ({ load, connect: connect as Screen['connect'] });

/** A row of the table of screens. */
export interface State {
  /** The part before the last dot names the state whose screen this one lies in, unless `parent` does. */
  readonly name: string;
  readonly parent?: string;
  /** Follows the parent's: `/item/:id?from&{query:json}`. */
  readonly url: string;
  /** The parameters that the screen reads, with their defaults. */
  readonly params?: Params;
  /** True: with other parameters it is the same screen, which follows them. */
  readonly followsParams?: boolean;
  /** False: the screen is made anew at each entry. */
  readonly cache?: boolean;
  readonly screen: Screen;
}

const written = (value: unknown): string => (typeof value === 'object' ? JSON.stringify(value) : String(value));

/** Two openings with the same one show the same screen: the name and the parameters that say something. */
export const screenKey = (name: string, params: Params): string =>
  [
    name,
    ...Object.keys(params)
      .filter((key) => params[key])
      .sort()
      .map((key) => `${key}=${written(params[key])}`),
  ].join('_');
