/*
 * Draws the heading of a container from its params, with an optional subtitle and a button that
 * performs the container's actions. A centred title is itself that button, while any other title
 * gets a separate Show All next to it. Once the heading is drawn, its colours are checked for
 * legibility, and two signals switch on classes that replace colours which can't be read.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  ViewEncapsulation,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import type { ContainerRecord } from '../../core/rest/answers';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { afterDrawing } from '../../kit/state/after-drawing';
import { isTitleShown, titleLook } from './container-title';
import { isLegible } from './legible';

/** The title of a container, with the way to all that belongs to it. */
@Component({
  selector: 'qz-container-header',
  template: `@if (isShown()) {
    @let params = container()!.params!;
    <h2
      #heading
      class="container-title qz-primary-color"
      [class.centered]="params.center_container_title"
      [class.qz-in-page-colour]="isInPageColour()"
    >
      @let title = look(params.title_color);
      @if (params.center_container_title && params.actions?.length) {
        <button
          type="button"
          class="container-title-text {{ title.class }}"
          [style.color]="title.color"
          (click)="open()"
        >
          {{ params.title }}
        </button>
      } @else {
        <span class="container-title-text {{ title.class }}" [style.color]="title.color">{{ params.title }}</span>
      }
      @if (params.subtitle) {
        @let subtitle = look(params.subtitle_color);
        <span class="container-subtitle-text {{ subtitle.class }}" [style.color]="subtitle.color">{{
          params.subtitle
        }}</span>
      }
      @if (!params.center_container_title && params.actions?.length) {
        <button
          type="button"
          class="qz-show-all"
          [class.qz-in-title-colour]="isLinkInTitleColour()"
          [attr.aria-label]="'Show All ' + (params.title ?? '')"
          (click)="open()"
        >
          Show All
        </button>
      }
    </h2>
  }`,
  styleUrl: './container-header.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContainerHeaderComponent {
  readonly container = input<ContainerRecord | null>();

  private readonly actions = inject(ElementActionsService);
  /**
   * Guards the whole template, which reads container and params without checking them, so this has
   * to be false when either is missing.
   */
  protected readonly isShown = computed(() => isTitleShown(this.container()));
  protected readonly look = titleLook;
  /**
   * Undefined as long as no title is shown, because the h2 stands inside the condition.
   */
  private readonly heading = viewChild<ElementRef<HTMLElement>>('heading');
  /** A merchant's page may be as dark as the store's colours are. */
  protected readonly isInPageColour = signal(false);
  protected readonly isLinkInTitleColour = signal(false);

  constructor() {
    afterDrawing(this.heading, (heading) => {
      if (!heading) return;
      // Null for a centred title or a container without actions, as the template then draws no
      // Show All.
      const link = heading.nativeElement.querySelector('.qz-show-all');
      this.isInPageColour.set(!isLegible(heading.nativeElement));
      // Setting the signal above doesn't touch the page yet, so the link is still measured in the
      // colours of the same drawing as the heading. Without a link the flag is cleared, and none
      // is left over from an earlier container.
      this.isLinkInTitleColour.set(link !== null && !isLegible(link));
    });
  }

  protected open(): void {
    void this.actions.performActions(this.container()?.params?.actions);
  }
}
