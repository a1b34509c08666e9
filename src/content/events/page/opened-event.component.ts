/*
 * Shows one event by loading the code of its page on demand. The constructor starts a dynamic
 * import, and the template follows the state of that load: the loaded component, or the failure
 * with a way to try again, or else the spinner. Both inputs are handed on to the loaded component,
 * and a change of either reaches it through a new inputs object. The focus moves here on opening
 * and goes back to its former place on destruction.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  type Type,
  afterNextRender,
  inject,
  input,
} from '@angular/core';
import type { Identifier } from '../../../core/rest/answers';
import { LateComponentDirective } from '../../../kit/display/late-component.directive';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';

/** One event in the place of the list that led to it. Most shoppers open none, so its code comes late. */
@Component({
  selector: 'qz-opened-event',
  imports: [LateComponentDirective, LoadFailureComponent, SpinnerComponent],
  template: `
    @if (page.value(); as component) {
      <ng-container [qzLateComponent]="component" [inputs]="{ eventId: eventId(), goBack: goBack() }" />
    } @else if (page.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="page.retry()" />
    } @else {
      <qz-spinner role="status" aria-label="Loading" />
    }
  `,
  styles: `
    :host {
      display: block;
      outline: 0;
    }
    qz-spinner {
      display: block;
      margin: var(--qz-space-7) auto;
      font-size: 40px;
    }
  `,
  host: { tabindex: '-1' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OpenedEventComponent {
  readonly eventId = input.required<Identifier>();
  readonly goBack = input.required<() => void>();

  protected readonly page = latestLoad<Type<unknown>>();

  constructor() {
    void this.page.run(() => import('../single/event.component').then((module) => module.EventComponent));
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Must be read before the focus moves: once the host has it, the way back to the pressed
    // element would be lost.
    const opener = document.activeElement;
    // Waits for the render, because an element that is not yet in the document can't take the
    // focus. The tabindex of -1 lets the host be focused by code while keeping it out of the tab
    // order.
    afterNextRender({ write: () => host.focus() });
    // The list is shown again by then.
    inject(DestroyRef).onDestroy(() => setTimeout(() => opener instanceof HTMLElement && opener.focus()));
  }
}
