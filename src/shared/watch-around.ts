/** Lets the observer see when a place leaves the page. Whatever else changes on the page costs nothing. */
export function watchAround(observer: MutationObserver, place: Node | null): void {
  for (let node = place; node; node = node.parentNode) observer.observe(node, { childList: true });
}
