import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, inject, input } from '@angular/core';
import type { ContainerRecord } from '../../core/rest/answers';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { isTitleShown, titleLook } from './container-title';

/** The title of a container, with the way to all that belongs to it. */
@Component({
  selector: 'qz-container-header',
  template: `@if (isShown()) {
    @let params = container()!.params!;
    <h2 class="container-title qz-primary-color" [class.centered]="params.center_container_title">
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
        <button type="button" class="show-all" [attr.aria-label]="'Show All ' + (params.title ?? '')" (click)="open()">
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
  protected readonly isShown = computed(() => isTitleShown(this.container()));
  protected readonly look = titleLook;

  protected open(): void {
    void this.actions.performActions(this.container()?.params?.actions);
  }
}
