import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, signal } from '@angular/core';
import { faHeartCrack } from '@fortawesome/free-solid-svg-icons/faHeartCrack';
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight';
import { IconComponent } from '../../core/display/icon.component';

const TURNING_MS = 3000;

/** Stands in the place of the whole app while the phone has no network. */
@Component({
  selector: 'qz-offline-page',
  imports: [IconComponent],
  template: `
    <div class="qz-words" role="alert">
      <qz-icon class="qz-sign" [icon]="icons.offline" />
      <strong>You are offline</strong>
    </div>
    <button type="button" (click)="checkConnection()">
      <qz-icon [class.qz-turning]="isCheckingConnection()" [icon]="icons.reload" />&nbsp;&nbsp;Reload
    </button>
  `,
  styleUrl: './outage.css',
  styles: `
    .qz-turning {
      animation: turn 1s linear infinite;
    }
    @keyframes turn {
      to {
        rotate: 360deg;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      .qz-turning {
        animation-duration: 6s;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfflinePageComponent {
  /** Called when the customer wants to know whether the network is back. */
  readonly checkConnectionCallback = input<() => void>();

  protected readonly icons = { offline: faHeartCrack, reload: faRotateRight };
  /** For three seconds, so that one sees that something was done, whatever the check finds. */
  protected readonly isCheckingConnection = signal(false);
  private readonly timers: ReturnType<typeof setTimeout>[] = [];

  constructor() {
    inject(DestroyRef).onDestroy(() => this.timers.forEach(clearTimeout));
  }

  protected checkConnection(): void {
    this.isCheckingConnection.set(true);
    this.timers.push(setTimeout(() => this.isCheckingConnection.set(false), TURNING_MS));
    this.checkConnectionCallback()?.();
  }
}
