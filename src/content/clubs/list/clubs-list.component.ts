import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Club } from '../../../kit/sold/club';
import { ClubRowComponent } from './club-row.component';

/** The clubs that one can join, each as a card that leads to it. */
@Component({
  selector: 'qz-clubs-list',
  imports: [ClubRowComponent],
  template: `
    @for (club of clubs(); track club.id) {
      <qz-club-row
        data-hook="wine-club"
        [club]="club"
        (click)="choose($event, club)"
        (subscribeClub)="subscribeToClubCallback.emit($event)"
      />
    } @empty {
      <p>No clubs yet.</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
    qz-club-row {
      padding: var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-3);
      background: var(--qz-surface);
      cursor: pointer;
      transition: box-shadow var(--qz-quick);
    }
    qz-club-row:hover {
      box-shadow: var(--qz-shadow-2);
    }
    p {
      margin: var(--qz-space-5) 0;
      font-weight: var(--qz-weight-strong);
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClubsListComponent {
  static readonly needs = ['clubs'] as const;

  /** The clubs to show. */
  readonly clubs = input<readonly Club[]>([]);
  /** Somebody wants to see a club; tells which one. */
  readonly clubSelectedCallback = output<Club>();
  /** Somebody wants to join a club; tells which one. */
  readonly subscribeToClubCallback = output<Club>();

  /** The name is a link, so that a club can be opened beside the list. */
  protected choose(event: MouseEvent, club: Club): void {
    if (event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    this.clubSelectedCallback.emit(club);
  }
}
