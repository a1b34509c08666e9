import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject, input } from '@angular/core';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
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
  `,
  // Component styles don't reach what was written elsewhere.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreMarkupComponent {
  readonly markup = input.required<string | null | undefined>();

  private readonly renderer = inject(ElementRendererService);

  protected bringToLife(nativeElement: HTMLElement): void {
    this.renderer.render({ container: { nativeElement } });
  }
}
