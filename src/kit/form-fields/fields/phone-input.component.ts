import { ChangeDetectionStrategy, Component, Injector, computed, inject, signal } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { loadPatiently } from '../../../shared/load-patiently';
import { TooltipDirective } from '../../display/tooltip.directive';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';
import type { InputValidationService } from '../input-validation.service';

/** The letters of a country as its flag, which most devices have among their characters. */
const flagOf = (country: string) =>
  String.fromCodePoint(...Array.from(country, (letter) => letter.charCodeAt(0) - 65 + 0x1f1e6));

@Component({
  selector: 'qz-phone-input',
  imports: [FieldFrameComponent, FieldInputDirective, ReactiveFormsModule, TooltipDirective],
  template: `<qz-field-frame>
    <span class="line">
      @if (country(); as letters) {
        <span [class]="'fi fi-' + letters.toLowerCase() + ' flag'" aria-hidden="true">{{ flagOf(letters) }}</span>
      }
      <input
        #field
        type="tel"
        qzTooltip="10-digit US phone number without country code, spaces, or special characters."
        qzTooltipSide="below"
        qzFieldInput
        [formControl]="frame.control()"
        (blur)="leave(field)"
      />
    </span>
  </qz-field-frame>`,
  styleUrl: '../../forms/text-field.css',
  styles: `
    .line {
      position: relative;
      display: block;
    }
    .flag {
      position: absolute;
      inset-block: 0;
      inset-inline-end: var(--qz-space-3);
      display: grid;
      align-items: center;
      pointer-events: none;
    }
  `,
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  protected readonly flagOf = flagOf;
  private readonly injector = inject(Injector);
  /** What knows the numbers of all countries is larger than the rest of the form. */
  private readonly service = loadPatiently(() => import('../input-validation.service')).then((module) =>
    this.injector.get(module.InputValidationService),
  );
  private readonly validation = signal<InputValidationService | undefined>(undefined);
  protected readonly country = computed(() => this.validation()?.countryOf(String(this.frame.value() ?? '')));

  constructor() {
    void this.service.then((service) => this.validation.set(service));
  }

  /** A doubt, no objection: the number is sent as it was typed. On a slow line it waits until somebody can tell. */
  protected async leave(field: HTMLInputElement): Promise<void> {
    const service = await this.service;
    if (document.activeElement === field) return;
    this.frame.check(() =>
      service.isValidPhoneNumber(field.value) ? '' : 'Please enter a valid American phone number',
    );
  }
}
