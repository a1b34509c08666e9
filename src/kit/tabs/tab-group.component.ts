import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChildren, input, linkedSignal } from '@angular/core';
import { TabDirective } from './tab.directive';
import { TabListComponent } from './tab-list.component';

let groups = 0;

/** Shows one of several contents, each under a tab: `<ng-template qzTab="Plans">…</ng-template>`. */
@Component({
  selector: 'qz-tab-group',
  imports: [NgTemplateOutlet, TabListComponent],
  template: `
    <qz-tab-list
      [titles]="titles()"
      [current]="current()"
      [panelId]="id"
      [tabHook]="tabHook()"
      (chosen)="current.set($event)"
    />
    <div role="tabpanel" [id]="id" [attr.aria-labelledby]="id + current()">
      <ng-container *ngTemplateOutlet="tabs()[current()]?.content ?? null" />
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabGroupComponent {
  /** By which tests find the tabs. */
  readonly tabHook = input<string>();

  protected readonly tabs = contentChildren(TabDirective);
  protected readonly titles = computed(() => this.tabs().map(({ qzTab }) => qzTab()));
  protected readonly id = `qz-tabs-${++groups}-`;
  /** A tab that is gone leaves its place to the first one. */
  protected readonly current = linkedSignal<number, number>({
    source: () => this.tabs().length,
    computation: (count, before) => (before && before.value < count ? before.value : 0),
  });
}
