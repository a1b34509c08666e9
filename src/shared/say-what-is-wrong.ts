import { Logger } from './logger';

/** Whoever has placed an element and doesn't see what he expects looks into the console. */
export const sayWhatIsWrong = (element: string, reason: string): void =>
  Logger.warn(`An element ${element} can't show what it should (see elements.html on the shop's host): ${reason}`);
