import { signal } from '@angular/core';

const width = signal(window.innerWidth);
window.addEventListener('resize', () => width.set(window.innerWidth));

/** The window's inner width in pixels, followed by whatever reads it when a phone is turned. */
export const windowWidth = width.asReadonly();
