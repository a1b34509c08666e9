import { ChangeDetectionStrategy, Component, OnInit, input, numberAttribute, signal } from '@angular/core';

/** Grey bars that keep the place of a list or a text while it loads. */
@Component({
  selector: 'qz-content-loading-placeholder',
  template: `@for (bar of bars(); track $index) {
    <div class="qz-loading-bar"></div>
  }`,
  styles: `
    :host {
      display: grid;
      gap: 5px;
      align-content: start;
      overflow: hidden;
    }
    div {
      height: 20px;
    }
  `,
  host: { role: 'status', 'aria-label': 'Loading' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentLoadingPlaceholderComponent implements OnInit {
  /** How many bars there are. They stay as many until the content takes their place. */
  readonly amountOfNodesToRender = input(2, { transform: numberAttribute });

  protected readonly bars = signal<readonly undefined[]>([]);

  ngOnInit(): void {
    this.bars.set(Array.from({ length: this.amountOfNodesToRender() }));
  }
}
