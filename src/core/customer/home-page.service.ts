import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

const QUIET_MS = 1000;

/** Asks the home page to load its content again. */
@Injectable({ providedIn: 'root' })
export class HomePageService {
  private readonly requests = new Subject<string | number | undefined>();
  private timer?: ReturnType<typeof setTimeout>;

  /** The requests, each with the store that the home page should show, if one was named. */
  readonly pullPage = this.requests.asObservable();

  /** Several calls in a row make one request, with the last call's value. */
  refreshHomPage(value?: string | number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.requests.next(value), QUIET_MS);
  }
}
