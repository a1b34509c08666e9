import { opensElsewhere } from '../../../kit/display/stop-event.directive';

/** Leaves a click on a link to the host that shows the page by itself. Without one, the browser follows the link. */
export function openHere(click: Event, open: (() => unknown) | undefined): void {
  if (!open || opensElsewhere(click, click.currentTarget as Element)) return;
  click.preventDefault();
  open();
}
