import {
  ApplicationRef,
  type ComponentRef,
  EnvironmentInjector,
  Injectable,
  createComponent,
  inject,
} from '@angular/core';
import { LoadingOverlayComponent } from './loading-overlay.component';

const LONGEST_MS = 15_000;

/**
 * Covers the page while something is under way that nobody may disturb. There is one cover, whoever asks for it: the
 * first `stop` takes it away. When no `stop` comes, it goes by itself.
 */
@Injectable({ providedIn: 'root' })
export class SpinnerService {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private overlay?: ComponentRef<LoadingOverlayComponent>;
  private timer?: ReturnType<typeof setTimeout>;

  /** @param longest after so many milliseconds it goes by itself */
  start(longest?: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.stop(), longest || LONGEST_MS);
    if (this.overlay) return;
    this.overlay = createComponent(LoadingOverlayComponent, { environmentInjector: this.environmentInjector });
    document.body.append(this.overlay.location.nativeElement as HTMLElement);
    this.application.attachView(this.overlay.hostView);
  }

  stop(): void {
    clearTimeout(this.timer);
    this.overlay?.destroy();
    this.overlay = undefined;
  }

  /** Covers the page until the work is done, whatever comes of it. */
  async during<T>(work: PromiseLike<T>): Promise<T> {
    this.start();
    try {
      return await work;
    } finally {
      this.stop();
    }
  }
}
