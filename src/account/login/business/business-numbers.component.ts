import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { FieldHintComponent } from './field-hint.component';

/** The fields of a login step by which a distributor recognises a store: its licence, its account number, both or none. */
@Component({
  selector: 'qz-login-business-numbers',
  imports: [FieldHintComponent],
  template: `
    @if (asksLicense()) {
      <div>
        <label>
          Liquor License Number *
          <input
            qz-secret
            type="text"
            name="license_number"
            autocomplete="off"
            required
            title="Liquor License should contain numbers"
            [value]="licenseNumber()"
            [attr.pattern]="isStrict() ? '.*[0-9].*' : null"
          />
        </label>
        <qz-field-hint text="Liquor License Number/Serial number" />
      </div>
    }
    @if (asksAccount()) {
      <label>
        Account Number *
        <input
          qz-secret
          type="text"
          name="external_account_id"
          autocomplete="off"
          [required]="isStrict()"
          [value]="accountNumber()"
        />
      </label>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    div {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: end;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessNumbersComponent {
  /** Names what the distributor asks for, in words of the server. */
  readonly validationMethod = input<string | null>();
  readonly licenseNumber = input('');
  readonly accountNumber = input('');
  /** Whatever is asked for has to be there, and a licence has digits. */
  readonly isStrict = input(false, { transform: booleanAttribute });

  protected readonly asksLicense = computed(() => this.validationMethod()?.includes('license') ?? false);
  protected readonly asksAccount = computed(() => this.validationMethod()?.includes('account_number') ?? false);
}
