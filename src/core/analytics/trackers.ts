/** What is loaded together once a page names its trackers; pages without any do without this code. */
export { FacebookPixelTracker } from './facebook-pixel-tracker';
export { FirebaseAnalyticsTracker } from './firebase-analytics-tracker';
export { GoogleAnalyticsTracker } from './google-analytics-tracker';
