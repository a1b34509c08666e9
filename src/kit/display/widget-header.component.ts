/*
 * Draws a header bar whose state and actions are mostly handed in as functions. While rendering,
 * the template calls loggedIn to choose between Logout, with the picture, and Login; the
 * operations of the buttons run on a click. Under OnPush a changed answer shows at this
 * component's next check, which a signal read inside such a function brings about.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from './stop-event.directive';

/**
 * Takes no arguments; the default result type lets callers pass a function with any result, since
 * clicks ignore it.
 */
type Operation<R = unknown> = () => R;

/** The bar above the pages that merchants' sites show in a frame. A button without an operation is not there. */
@Component({
  selector: 'qz-widget-header',
  imports: [IconComponent, StopEventDirective],
  template: `
    @if (showLogin()) {
      @if (loggedIn()?.()) {
        @if (profileImage(); as image) {
          <img class="qz-border-primary" alt="Profile Image" [src]="image()" />
        }
        <button type="button" qzStopEvent (click)="doLogout()?.()">Logout</button>
      } @else {
        <button type="button" class="qz-primary-color" qzStopEvent (click)="doLogin()?.()">Login</button>
      }
    }
    @if (merchantName(); as name) {
      <h1 class="qz-primary-color" [class.has-left-button]="showLogin()">{{ name }}</h1>
    }
    @if (goBack(); as leave) {
      <button type="button" aria-label="Back" qzStopEvent (click)="leave()"><qz-icon [icon]="icons.back" /></button>
    }
    @if (close(); as leave) {
      <button type="button" aria-label="Close" qzStopEvent (click)="leave()"><qz-icon [icon]="icons.close" /></button>
    }
  `,
  styleUrl: './widget-header.component.css',
  host: { class: 'qz-header-background', role: 'banner' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WidgetHeaderComponent {
  readonly merchantName = input('');
  readonly showLogin = input(false);
  /**
   * Without it the visitor counts as logged out.
   */
  readonly loggedIn = input<Operation<boolean>>();
  /** Gives the address of the customer's picture. */
  readonly profileImage = input<Operation<string | undefined>>();
  /**
   * Login appears by showLogin and loggedIn; without this operation a click on it calls nothing.
   */
  readonly doLogin = input<Operation>();
  readonly doLogout = input<Operation>();
  readonly goBack = input<Operation>();
  readonly close = input<Operation>();

  protected readonly icons = { back: faChevronLeft, close: faXmark };
}
