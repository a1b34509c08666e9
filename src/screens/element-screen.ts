import type { Type } from '@angular/core';
import { componentOf } from '../core/elements/element-registry';
import { ELEMENTS } from '../core/elements/element-table';
import { screen } from './state';

type ElementName = keyof typeof ELEMENTS;
type ModuleOf<N extends ElementName> = Awaited<ReturnType<(typeof ELEMENTS)[N]>>;
type ComponentIn<M> = { [K in keyof M]: M[K] extends Type<infer C> ? C : never }[keyof M];
type ComponentOf<N extends ElementName> = ComponentIn<ModuleOf<N>>;

/** An element that fills a screen by itself, under the name by which pages place it. */
export const elementScreen = <N extends ElementName>(
  name: N,
  connect?: Parameters<typeof screen<ComponentOf<N>>>[1],
): ReturnType<typeof screen> =>
  screen(() => ELEMENTS[name]().then((module) => componentOf(module) as Type<ComponentOf<N>>), connect);
