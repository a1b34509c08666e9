import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injectable,
  afterRenderEffect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { isFocusFree } from '../shared/focus-place';

/** The drawer at the left. */
@Injectable({ providedIn: 'root' })
export class SideMenu {
  readonly isOpen = signal(false);
  readonly isEnabled = signal(true);

  toggle(open = !this.isOpen()): void {
    this.isOpen.set(open && this.isEnabled());
  }
}

@Component({
  selector: 'qz-side-menu',
  template: `
    @if (menu.isOpen()) {
      <button class="qz-shade" type="button" aria-label="Close the menu" (click)="menu.toggle(false)"></button>
    }
    <nav #drawer tabindex="-1" aria-label="Menu" [class.open]="menu.isOpen()" [inert]="!menu.isOpen()">
      <ng-content />
    </nav>
  `,
  styleUrl: './side-menu.component.css',
  host: { '(window:keydown.escape)': 'dismiss($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SideMenuComponent {
  protected readonly menu = inject(SideMenu);
  private readonly drawer = viewChild.required<ElementRef<HTMLElement>>('drawer');
  /** Where the keyboard was, and goes on when the drawer is closed. */
  private opener?: HTMLElement;

  constructor() {
    afterRenderEffect(() => {
      const drawer = this.drawer().nativeElement;
      const focused = document.activeElement as HTMLElement;
      if (this.menu.isOpen()) {
        this.opener = focused;
        drawer.focus({ preventScroll: true });
      } else if (this.opener) {
        // A line of the menu may have led to a screen that has the focus already.
        if (isFocusFree() || drawer.contains(focused)) this.opener.focus({ preventScroll: true });
        this.opener = undefined;
      }
    });
  }

  /** Behind the last line nothing has the focus. What is open above the drawer closes first. */
  protected dismiss(event: Event): void {
    if (!this.menu.isOpen() || event.defaultPrevented) return;
    event.preventDefault();
    this.menu.toggle(false);
  }
}
