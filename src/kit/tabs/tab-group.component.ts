import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  contentChildren,
  linkedSignal,
  viewChildren,
} from '@angular/core';
import { TabDirective } from './tab.directive';

const STEPS: Readonly<Record<string, (place: number, last: number) => number>> = {
  ArrowRight: (place, last) => (place === last ? 0 : place + 1),
  ArrowLeft: (place, last) => (place === 0 ? last : place - 1),
  Home: () => 0,
  End: (_place, last) => last,
};

let groups = 0;

/** Shows one of several contents, each under a tab: `<ng-template qzTab="Plans">…</ng-template>`. */
@Component({
  selector: 'qz-tab-group',
  imports: [NgTemplateOutlet],
  template: `
    <div role="tablist">
      @for (tab of tabs(); track tab; let place = $index) {
        @let isOpen = place === current();
        <button
          #button
          type="button"
          role="tab"
          [id]="id + place"
          [attr.aria-selected]="isOpen"
          [attr.aria-controls]="id"
          [tabindex]="isOpen ? 0 : -1"
          (click)="current.set(place)"
          (keydown)="move($event)"
        >
          {{ tab.qzTab() }}
        </button>
      }
    </div>
    <div role="tabpanel" [id]="id" [attr.aria-labelledby]="id + current()">
      <ng-container *ngTemplateOutlet="tabs()[current()]?.content ?? null" />
    </div>
  `,
  styleUrl: './tab-group.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabGroupComponent {
  protected readonly tabs = contentChildren(TabDirective);
  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');
  protected readonly id = `qz-tabs-${++groups}-`;
  /** A tab that is gone leaves its place to the first one. */
  protected readonly current = linkedSignal<number, number>({
    source: () => this.tabs().length,
    computation: (count, before) => (before && before.value < count ? before.value : 0),
  });

  protected move(event: KeyboardEvent): void {
    const place = STEPS[event.key]?.(this.current(), this.tabs().length - 1);
    if (place === undefined) return;
    event.preventDefault();
    this.current.set(place);
    this.buttons()[place]?.nativeElement.focus();
  }
}
