import { ChangeDetectionStrategy, Component, Injectable, inject, signal } from '@angular/core';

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
      <button class="shade" type="button" aria-label="Close the menu" (click)="menu.toggle(false)"></button>
    }
    <nav aria-label="Menu" [class.open]="menu.isOpen()" [inert]="!menu.isOpen()"><ng-content /></nav>
  `,
  styleUrl: './side-menu.component.css',
  host: { '(keydown.escape)': 'menu.toggle(false)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SideMenuComponent {
  protected readonly menu = inject(SideMenu);
}
