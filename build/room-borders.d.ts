/**
 * Types the list in room-borders.js for TypeScript code that imports it.
 */
export declare const FEATURES: readonly string[];
