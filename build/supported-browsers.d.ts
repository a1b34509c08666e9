/**
 * Gives TypeScript files the type of a list computed in JavaScript.
 */
export declare const BUILD_TARGET: string[];
