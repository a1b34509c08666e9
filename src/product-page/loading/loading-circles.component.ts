import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Two widening rings, while something larger than a line is on its way. */
@Component({
  selector: 'qz-loading-circles',
  template: `<i></i><i></i>`,
  styles: `
    :host {
      position: relative;
      display: block;
      width: 72px;
      height: 72px;
      margin: var(--qz-space-5) auto;
      color: var(--qz-alt-words, var(--qz-main-alt));
    }
    i {
      position: absolute;
      inset: 0;
      border: 3px solid;
      border-radius: 50%;
      animation: widen 1.8s ease-out infinite;
    }
    i + i {
      animation-delay: -0.9s;
    }
    @keyframes widen {
      from {
        scale: 0;
        opacity: 1;
      }
      to {
        scale: 1;
        opacity: 0;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      i {
        animation-play-state: paused;
      }
    }
  `,
  host: { role: 'status', 'aria-label': 'Loading' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingCirclesComponent {}
