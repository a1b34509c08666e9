export type SocialProvider = 'google' | 'facebook';

/** What the page with the providers' buttons tells the page that shows it. */
export type SocialMessage =
  | { readonly key: 'socialAuthStart'; readonly provider: SocialProvider }
  | { readonly key: 'socialAuthError'; readonly provider: SocialProvider; readonly errorMsg: string }
  | { readonly key: 'socialAuthSuccess'; readonly provider: SocialProvider; readonly token: string };

export interface OneTapSuccess {
  readonly key: 'googleOneTapAuthSuccess';
  readonly token: string;
}
