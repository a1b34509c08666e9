import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  type TemplateRef,
  input,
  output,
  viewChildren,
} from '@angular/core';

const STEPS: Readonly<Record<string, (place: number, last: number) => number>> = {
  ArrowRight: (place, last) => (place === last ? 0 : place + 1),
  ArrowLeft: (place, last) => (place === 0 ? last : place - 1),
  Home: () => 0,
  End: (_place, last) => last,
};

/** The tabs alone, for a content that stands elsewhere or stays the same component under each of them. */
@Component({
  selector: 'qz-tab-list',
  imports: [NgTemplateOutlet],
  template: `
    @for (title of titles(); track $index; let place = $index) {
      @let isOpen = place === current();
      <button
        #button
        type="button"
        role="tab"
        [id]="panelId() + place"
        [attr.aria-selected]="isOpen"
        [attr.aria-controls]="panelId()"
        [attr.data-hook]="tabHook()"
        [tabindex]="isOpen ? 0 : -1"
        (click)="chosen.emit(place)"
        (keydown)="move($event)"
      >
        @if (label(); as template) {
          <ng-container *ngTemplateOutlet="template; context: { $implicit: place }" />
        } @else {
          {{ title }}
        }
      </button>
    }
  `,
  styleUrl: './tab-list.component.css',
  host: { role: 'tablist' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabListComponent {
  readonly titles = input.required<readonly string[]>();
  readonly current = input.required<number>();
  /** Of what they open. The panel is named by its tab, whose id is this one with its place behind. */
  readonly panelId = input.required<string>();
  /** What a tab shows in place of its title; it gets the tab's place. */
  readonly label = input<TemplateRef<{ readonly $implicit: number }>>();
  readonly tabHook = input<string>();
  readonly chosen = output<number>();

  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');

  protected move(event: KeyboardEvent): void {
    const place = STEPS[event.key]?.(this.current(), this.titles().length - 1);
    if (place === undefined) return;
    event.preventDefault();
    this.chosen.emit(place);
    this.buttons()[place]?.nativeElement.focus();
  }
}
