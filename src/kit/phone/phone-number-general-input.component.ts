import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { loadPatiently } from '../../shared/load-patiently';
import { NamedByDirective } from '../display/named-by.directive';
import { ProblemOfDirective } from '../forms/problem-of.directive';
import { type RichText, richText } from '../steps/rich-text';
import { CountryFlagComponent, flagOf } from './country-flag.component';
import type { PhoneReading } from './phone-number';

type Reader = (text: string) => PhoneReading;

/** What the field says about its number. */
export interface PhoneEntry {
  /** As it stands in the field. */
  readonly text: string;
  /** In international form; nothing while it is none. */
  readonly details: string | undefined;
  readonly valid: boolean;
  readonly title: RichText;
}

/** What reads numbers is larger than most elements, and few pages ask for one. */
const reader = signal<Reader | undefined>(undefined);

/** Removing the closing parenthesis of an area code must not bring it back. */
const BARE_AREA = /^\(\d{3}$/;

/** The title for a number, as forms and steps show it above their field. */
export function phoneTitle(text: string | undefined, read = reader()): RichText {
  const number = text ? read?.(text) : undefined;
  if (!text || (read && !number?.shown)) return richText`Add your <b>phone number</b>`;
  if (number && !number.isValid) return richText`Complete your <b>phone number</b>`;
  const flag = number?.country ? flagOf(number.country) : '';
  // A number that is parted over two lines is hard to read.
  const inOnePiece = (number?.shown ?? text).replaceAll(' ', '\u00a0').replaceAll('-', '\u2011');
  return richText`Phone number: ${flag}<b>${inOnePiece}</b>`;
}

/** The one field for phone numbers. It writes them as one reads them, while they are typed. */
@Component({
  selector: 'qz-phone-number-general-input',
  imports: [CountryFlagComponent, NamedByDirective, ProblemOfDirective],
  template: `
    <label>
      <span #words [class.qz-visually-hidden]="!showLabel()">{{ label() }}</span>
      <span class="qz-line">
        <input
          #field
          type="tel"
          autocomplete="shipping tel"
          placeholder="(XXX) XXX-XXXX"
          aria-label="enter phone number"
          [qzNamedBy]="words"
          [value]="text()"
          [disabled]="disabled()"
          [required]="required()"
          [attr.aria-invalid]="isInvalid()"
          (input)="type(field)"
          (blur)="isLeft.set(true)"
        />
        <qz-country-flag [country]="reading()?.country" />
      </span>
    </label>
    @if (isInvalid()) {
      <p class="qz-error" role="alert" [qzProblemOf]="field">Invalid phone number</p>
    }
  `,
  styleUrl: '../forms/text-field.css',
  styles: `
    .qz-line {
      position: relative;
      display: block;
    }
    p {
      margin: var(--qz-space-1) 0 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneNumberGeneralInputComponent {
  readonly initPhoneNumber = input<string | null>();
  readonly showLabel = input(true, { transform: booleanAttribute });
  readonly label = input('Please enter your phone');
  readonly disabled = input(false, { transform: booleanAttribute });
  /** A form that lets the browser check its fields is not sent without a number. */
  readonly required = input(false, { transform: booleanAttribute });
  /** After everything that is typed. */
  readonly onChangeCallback = output<PhoneEntry>();
  /** After what is typed has made a valid number. */
  readonly onValidCallback = output<PhoneEntry>();

  protected readonly text = signal('');
  protected readonly isLeft = signal(false);
  /** An empty field is no mistake until somebody needs the number. */
  private readonly isMissed = signal(false);
  protected readonly reading = computed(() => reader()?.(this.text()));
  /** What stands in the field, as servers know it; nothing while that is no number. */
  readonly number = computed(() => (this.reading()?.isValid ? this.reading()?.international : undefined));
  /** Nobody likes to be told that he is not done while he types. */
  protected readonly isInvalid = computed(
    () => this.isLeft() && (this.text() === '' ? this.isMissed() : this.reading()?.isValid === false),
  );

  private shownAtStart = '';
  /** Typed before anything could read it. */
  readonly isUnread = signal(false);

  constructor() {
    if (!untracked(reader)) {
      void loadPatiently(() => import('./phone-number')).then((module) => reader.set(module.readPhone));
    }
    effect(() => {
      const given = this.initPhoneNumber() ?? '';
      const shown = reader()?.(given).shown ?? given;
      // What was typed meanwhile stays.
      if (untracked(this.text) === this.shownAtStart) this.text.set(shown);
      this.shownAtStart = shown;
    });
    effect(() => {
      if (reader() && this.isUnread()) untracked(() => this.report());
    });
  }

  /** Marks what is missing. */
  markAsTouched(): void {
    this.isLeft.set(true);
    this.isMissed.set(true);
  }

  protected type(field: HTMLInputElement): void {
    const { value } = field;
    if (BARE_AREA.test(value)) return;
    // A digit that is mended in the middle must not move the cursor to the end.
    const isAtEnd = field.selectionStart === value.length;
    const text = (isAtEnd && reader()?.(value).formatted) || value;
    this.text.set(text);
    field.value = text;
    this.report();
  }

  private report(): void {
    const text = this.text();
    const reading = this.reading();
    this.isUnread.set(!reading);
    const entry: PhoneEntry = {
      text,
      details: reading?.international,
      valid: reading?.isValid ?? false,
      title: phoneTitle(text),
    };
    this.onChangeCallback.emit(entry);
    if (entry.valid) this.onValidCallback.emit(entry);
  }
}
