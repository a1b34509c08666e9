export interface InstagramPost {
  readonly media_url?: string | null;
  readonly caption?: string | null;
}

/** What a store shows of itself on Instagram, as the page that places the viewer has read it. */
export interface InstagramFeed {
  readonly profile_picture_url?: string | null;
  readonly biography?: string | null;
  readonly instagram_posts?: readonly InstagramPost[] | null;
}
