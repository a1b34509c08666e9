import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject, input } from '@angular/core';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { isStoreSite } from '../../shared/store-pages';
import { ElementRendererService } from './element-renderer.service';

/** What the store wrote as a page of its own, alive: its buttons act, and its elements have the values that it names. */
@Component({
  selector: 'qz-store-markup',
  imports: [SafeHtmlDirective],
  template: '<div #box htmlStrength="content" [safeHtml]="markup()" (drawn)="bringToLife(box)"></div>',
  styles: `
    qz-store-markup {
      display: block;
      overflow-wrap: anywhere;
    }
    qz-store-markup :where(img, iframe):where(:not([qz-element] *)) {
      max-width: 100%;
    }
    qz-store-markup img:where(:not([qz-element] *)) {
      height: auto;
    }
    /* On the store's site nothing stands beside a page. A shadow takes no room: it widens no page by its scroll bar. */
    qz-store-markup.qz-alone [style*='--qz-band'] {
      box-shadow: 0 0 0 100vmax var(--qz-band);
      clip-path: inset(0 -100vmax);
    }
  `,
  // Component styles don't reach what was written elsewhere.
  encapsulation: ViewEncapsulation.None,
  host: { '[class.qz-alone]': 'isAlone' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreMarkupComponent {
  readonly markup = input.required<string | null | undefined>();

  protected readonly isAlone = isStoreSite();
  private readonly renderer = inject(ElementRendererService);

  protected bringToLife(nativeElement: HTMLElement): void {
    this.renderer.render({ container: { nativeElement } });
  }
}
