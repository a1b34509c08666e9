/** How long the places service takes to add its list to the page. */
const ARRIVAL_MS = 150;

const lists = () => [...document.querySelectorAll<HTMLElement>('.pac-container')];
const taken = new WeakSet<HTMLElement>();

/**
 * The list of suggestions that the places service adds to the end of the page for one field. The service neither names
 * it nor takes it away with the field. Make this just before the service is attached.
 */
export class SuggestionList {
  private readonly before = new Set(lists());
  private readonly arrival = setTimeout(() => this.find(), ARRIVAL_MS);
  private list?: HTMLElement;

  constructor(private readonly isTouched: boolean) {}

  remove(): void {
    clearTimeout(this.arrival);
    this.find();
    this.list?.remove();
  }

  private find(): void {
    if (this.list) return;
    this.list = lists().find((list) => !this.before.has(list) && !taken.has(list));
    if (!this.list) return;
    taken.add(this.list);
    // Fields in dialogs have their suggestions, too.
    this.list.style.zIndex = '1000000002';
    if (this.isTouched) this.list.addEventListener('touchstart', selectTouched, { passive: true });
  }
}

/** In the phone app's web view a touch alone does not mark a suggestion, and the service takes the marked one. */
function selectTouched(event: TouchEvent): void {
  const suggestion = (event.target as Element).closest('.pac-item');
  suggestion?.dispatchEvent(new MouseEvent('mouseover', { bubbles: true }));
}
