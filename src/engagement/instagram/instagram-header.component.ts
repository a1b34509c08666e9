/*
 * Draws the picture and the biography of a store, each only if there is one. Line breaks in the
 * biography are kept, and it is shown as text, not as markup.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';

/** The store that posts: its picture and a few words. */
@Component({
  selector: 'qz-instagram-header',
  template: `
    @if (picture(); as address) {
      <img alt="icon" width="40" height="40" [src]="address" (error)="picture.set(null)" />
    }
    @if (instaBiography(); as words) {
      <p tabindex="0">{{ words }}</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-3);
      align-items: center;
    }
    img {
      flex: none;
      border-radius: 50%;
      object-fit: cover;
    }
    p {
      margin: 0;
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InstagramHeaderComponent {
  readonly profilePicture = input<string | null>();
  readonly instaBiography = input<string | null>();

  /**
   * Follows the input but can be written: an address that fails to load is set to null, and a
   * different address brings the picture back.
   */
  protected readonly picture = linkedSignal(this.profilePicture);
}
