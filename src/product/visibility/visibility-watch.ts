interface Watcher {
  readonly observer: IntersectionObserver;
  readonly sightings: Map<Element, () => void>;
}

/** One watcher for all elements with the same threshold: a page may hold a thousand cards. */
const watchers = new Map<number, Watcher>();

function watcherFor(threshold: number): Watcher {
  const known = watchers.get(threshold);
  if (known) return known;
  const sightings = new Map<Element, () => void>();
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting, intersectionRatio } of entries) {
        if (isIntersecting || intersectionRatio > 0) sightings.get(target)?.();
      }
    },
    { threshold },
  );
  const created = { observer, sightings };
  watchers.set(threshold, created);
  return created;
}

/** Calls back at each sighting of the element until the function that it returns is called. */
export function watchElement(element: Element, threshold: number, onSighting: () => void): () => void {
  const watcher = watcherFor(threshold);
  watcher.sightings.set(element, onSighting);
  watcher.observer.observe(element);
  return () => {
    watcher.observer.unobserve(element);
    watcher.sightings.delete(element);
    if (watcher.sightings.size || watchers.get(threshold) !== watcher) return;
    watcher.observer.disconnect();
    watchers.delete(threshold);
  };
}

/** How much of the element is in view at this moment. */
export const currentRatio = (element: Element): Promise<number> =>
  new Promise((answer) => {
    new IntersectionObserver(([entry], observer) => {
      observer.disconnect();
      answer(entry?.intersectionRatio ?? 0);
    }).observe(element);
  });
