/*
 * Shows a store's profile above a grid of its posts, three in a row. The input is turned into a
 * record once, from which the header and the list are both drawn. A picture that fails to load
 * reports back through leaveOut, and the list is worked out again without it, so the later ones
 * move up.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { recordFrom } from '../../kit/state/record-input';
import type { InstagramFeed, InstagramPost } from './instagram-feed';
import { InstagramHeaderComponent } from './instagram-header.component';
import { InstagramPhotoComponent } from './instagram-photo.component';

/** A store's latest pictures on Instagram. */
@Component({
  selector: 'qz-instagram-viewer',
  imports: [InstagramHeaderComponent, InstagramPhotoComponent],
  template: `
    @if (feed(); as shown) {
      <qz-instagram-header [profilePicture]="shown.profile_picture_url" [instaBiography]="shown.biography" />
    }
    <div role="list">
      @for (post of posts(); track post) {
        <qz-instagram-photo role="listitem" [postData]="post" (missing)="leaveOut(post)" />
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      container-type: inline-size;
      max-width: 1140px;
      margin-inline: auto;
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
    [role='list'] {
      display: grid;
      grid-template-columns: repeat(3, 31%);
      /* Between rows a share would be one of the height. */
      gap: 3.5cqi 3.5%;
      margin-top: var(--qz-space-4);
    }
    [role='listitem'] {
      aspect-ratio: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InstagramViewerComponent {
  static readonly needs = ['instagram-data'] as const;

  /** The profile with its latest posts: a record, or its JSON text. */
  readonly instagramData = input<InstagramFeed | string | null>();

  protected readonly feed = recordFrom(this.instagramData);
  /**
   * Holds the post objects themselves, not their addresses, so posts parsed from a new text are
   * tried again.
   */
  private readonly missing = signal<readonly InstagramPost[]>([]);
  /**
   * Without a feed the list is empty, and posts without an address are never drawn.
   */
  protected readonly posts = computed(() =>
    (this.feed()?.instagram_posts ?? []).filter((post) => post.media_url && !this.missing().includes(post)),
  );

  protected leaveOut(post: InstagramPost): void {
    // A new array each time, as a signal does not notice a change within the old one.
    this.missing.update((others) => [...others, post]);
  }
}
