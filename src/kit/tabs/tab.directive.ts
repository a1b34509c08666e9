import { Directive, TemplateRef, inject, input } from '@angular/core';

/** One tab of a `qz-tab-group`: its name, and what it shows. */
@Directive({ selector: 'ng-template[qzTab]' })
export class TabDirective {
  readonly qzTab = input.required<string>();
  readonly content = inject<TemplateRef<unknown>>(TemplateRef);
}
