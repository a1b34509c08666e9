import { type Type, signal } from '@angular/core';
import { loadPatiently } from '../../shared/load-patiently';
import type { ContainerRecord } from '../../core/rest/answers';
import { loadCleaner } from '../../kit/html/safe-html.directive';
import { Logger } from '../../shared/logger';

/**
 * Pictures are part of every node: sliders between search results hold nothing else. Products come along with the tree,
 * which keeps them at hand.
 */
const PARTS: Readonly<Record<string, () => Promise<Type<unknown>>>> = {
  brand_card: () => import('./nodes/brand-card-node.component').then((module) => module.BrandCardNodeComponent),
  text: async () => {
    const [module] = await Promise.all([import('./nodes/text-node.component'), loadCleaner()]);
    return module.TextNodeComponent;
  },
  event: () => import('./nodes/event-node.component').then((module) => module.EventNodeComponent),
  deal: () => import('./nodes/deal-node.component').then((module) => module.DealNodeComponent),
  deal_product: () => import('./nodes/deal-product-node.component').then((module) => module.DealProductNodeComponent),
};

/** What has arrived, and nothing for what is late. */
const arrived = signal<ReadonlyMap<string, Type<unknown> | undefined>>(new Map());
const asked = new Set<string>();
/** What came along with the code that shows trees. */
const atHand = new Map<string, Type<unknown>>();

export const keepAtHand = (type: string, component: Type<unknown>) => void atHand.set(type, component);

const note = (type: string, component?: Type<unknown>) =>
  arrived.update((known) => new Map(known).set(type, component));

async function load(type: string): Promise<void> {
  asked.add(type);
  try {
    note(type, await loadPatiently(PARTS[type]!, () => note(type)));
  } catch (failure) {
    Logger.error(`Content of the type ${type} could not be loaded`, failure);
    asked.delete(type);
  }
}

/** What shows nodes of a type, once its code is there. It is sent for when somebody first asks. */
export function nodeComponent(type: string): Type<unknown> | undefined {
  const known = atHand.get(type);
  if (known) return known;
  if (Object.hasOwn(PARTS, type) && !asked.has(type)) void load(type);
  return arrived().get(type);
}

const typesIn = ({ nodes, containers }: ContainerRecord): string[] => [
  ...(nodes ?? []).map(({ type }) => type),
  ...(containers ?? []).flatMap(typesIn),
];

/** Whether a tree can be shown whole, so that nothing in it moves any more. What is late does not hold up the rest. */
export function isTreeReady(container: ContainerRecord): boolean {
  const types = [...new Set(typesIn(container))].filter((type) => Object.hasOwn(PARTS, type) && !atHand.has(type));
  types.forEach(nodeComponent);
  return types.every((type) => arrived().has(type));
}
