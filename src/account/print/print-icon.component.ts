import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { faPrint } from '@fortawesome/free-solid-svg-icons/faPrint';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { PrintService } from './print.service';

/** Prints parts of the page. */
@Component({
  selector: 'qz-print-icon',
  imports: [IconComponent, TooltipDirective],
  template: `
    <span qzTooltip="Print">
      <button type="button" class="qz-round" aria-label="Print" (click)="printer.print(nodes())">
        <qz-icon [icon]="icon" />
      </button>
    </span>
  `,
  styleUrl: '../lists/header/round-buttons.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrintIconComponent {
  /** Gone through with each click, so that it may find the parts only then. */
  readonly nodes = input.required<Iterable<Element>>();

  protected readonly printer = inject(PrintService);
  protected readonly icon = faPrint;
}
