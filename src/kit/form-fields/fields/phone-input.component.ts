/*
 * Takes a phone number as it is typed and shows a flag beside it. The service that judges numbers
 * comes by a dynamic import: country is undefined until then and follows the value afterwards,
 * while leave waits for the service before it judges. Its verdict goes to frame.problem and adds
 * no rule to the control, so a doubtful number leaves the form valid.
 */
import { ChangeDetectionStrategy, Component, Injector, computed, inject, signal } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { loadPatiently } from '../../../shared/load-patiently';
import { TooltipDirective } from '../../display/tooltip.directive';
import { CountryFlagComponent } from '../../phone/country-flag.component';
import { FieldFrameComponent } from '../field-frame.component';
import { FieldInputDirective } from '../field-input.directive';
import { FORM_FIELD, FormFieldDirective } from '../form-field.directive';
import type { InputValidationService } from '../input-validation.service';

@Component({
  selector: 'qz-phone-input',
  imports: [CountryFlagComponent, FieldFrameComponent, FieldInputDirective, ReactiveFormsModule, TooltipDirective],
  template: `<qz-field-frame>
    <span class="qz-line">
      <qz-country-flag [country]="country()" />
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
    .qz-line {
      position: relative;
      display: block;
    }
  `,
  hostDirectives: [FORM_FIELD],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneInputComponent {
  protected readonly frame = inject(FormFieldDirective);
  /**
   * Kept for later: inject works only while the component is being made, and the service's class
   * is known only after its module has loaded.
   */
  private readonly injector = inject(Injector);
  /** What knows the numbers of all countries is larger than the rest of the form. */
  private readonly service = loadPatiently(() => import('../input-validation.service')).then((module) =>
    this.injector.get(module.InputValidationService),
  );
  /**
   * Holds what the promise brings, as a signal, so that country is worked out again when the
   * service arrives.
   */
  private readonly validation = signal<InputValidationService | undefined>(undefined);
  protected readonly country = computed(() => this.validation()?.countryOf(String(this.frame.value() ?? '')));

  constructor() {
    void this.service.then((service) => this.validation.set(service));
  }

  /** A doubt, no objection: the number is sent as it was typed. On a slow line it waits until somebody can tell. */
  protected async leave(field: HTMLInputElement): Promise<void> {
    // Loading may take longer than the absence. Whoever is back in the field by now is not judged
    // on a half-typed number; the next blur asks again.
    const service = await this.service;
    if (document.activeElement === field) return;
    this.frame.check(() =>
      service.isValidPhoneNumber(field.value) ? '' : 'Please enter a valid American phone number',
    );
  }
}
