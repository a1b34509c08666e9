import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { InstagramPost } from './instagram-feed';

/** The picture of one post. */
@Component({
  selector: 'qz-instagram-photo',
  template: `<img
    loading="lazy"
    [alt]="postData().caption ?? ''"
    [src]="postData().media_url"
    (error)="missing.emit()"
  />`,
  styles: `
    :host {
      display: block;
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InstagramPhotoComponent {
  readonly postData = input.required<InstagramPost>();
  /** Posts are taken back, and the addresses of their pictures run out. */
  readonly missing = output();
}
