import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  type OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
} from '@angular/core';
import { faCopy } from '@fortawesome/free-regular-svg-icons/faCopy';
import { faFileArrowUp } from '@fortawesome/free-solid-svg-icons/faFileArrowUp';
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus';
import { NgTemplateOutlet } from '@angular/common';
import { DialogOpener } from '../../../core/dialogs/dialog-opener';
import { IconComponent } from '../../../core/display/icon.component';
import type { Identifier } from '../../../core/models/product';
import type { CorporateOrderRecord, CorporateRecipient } from '../../../core/rest/answers';
import { afterDrawing } from '../../../kit/state/after-drawing';
import { type CorporateOrder, CorporateOrderRecipient } from '../order/corporate-order';
import { SavesUnderWay } from '../order/saves-under-way';
import { NavigationButtonsComponent } from '../wizard/navigation-buttons.component';
import { RecipientFormComponent } from './form/recipient-form.component';
import { NearViewDirective } from './near-view.directive';
import { type RecipientField, fieldsOf, isBlank, withText } from './recipient-fields';
import { RecipientSaves } from './recipient-saves';
import type { UploadDialogData } from './upload/upload-recipients-file-dialog.component';

/** So many forms are there at once. The others are drawn when they come near: a file brings hundreds. */
const DRAWN_AT_ONCE = 5;

/** The recipient whose form gets the focus after a change of the list: the field to type into next, or all of it. */
interface Goal {
  readonly key: number;
  readonly field?: 'first' | 'missing';
}

/**
 * The second step: who gets the gift. Whatever is typed stands in the order's own list at once, and each recipient is
 * saved as soon as the focus leaves a field.
 */
@Component({
  selector: 'qz-corporate-orders-recipients',
  imports: [IconComponent, NavigationButtonsComponent, NearViewDirective, NgTemplateOutlet, RecipientFormComponent],
  templateUrl: './corporate-orders-recipients.component.html',
  styleUrls: ['../wizard/step.css', './corporate-orders-recipients.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateOrdersRecipientsComponent implements OnInit {
  readonly corporateOrder = input.required<CorporateOrder>();
  readonly merchantId = input.required<Identifier>();
  /** Stored or still being entered. */
  readonly recipients = input.required<readonly CorporateOrderRecipient[]>();
  /** The place of the one whose form gets the focus, since something is missing there. */
  readonly focusedRecipient = input<number>();
  readonly onUpdateRecipients = output<readonly CorporateRecipient[]>();
  readonly onContinueClicked = output();
  readonly onBackClicked = output();

  private readonly dialogs = inject(DialogOpener);
  private readonly underWay = inject(SavesUnderWay);
  protected readonly saves = inject(RecipientSaves);
  private readonly at = computed(() => ({ order: this.corporateOrder(), merchantId: this.merchantId() }));

  protected readonly icons = { upload: faFileArrowUp, duplicate: faCopy, add: faPlus };
  protected readonly drawnAtOnce = DRAWN_AT_ONCE;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly goal = linkedSignal<Goal | undefined>(() => {
    const incomplete = untracked(this.recipients)[this.focusedRecipient() ?? -1];
    return incomplete && { key: incomplete.key, field: 'missing' };
  });

  constructor() {
    afterDrawing(this.goal, (goal) => {
      const form = goal && this.cardOf(goal.key)?.querySelector<HTMLElement>('qz-recipient-form');
      const fields = [...(form?.querySelectorAll('input') ?? [])];
      const missing = goal?.field === 'missing' && fields.find((field) => field.ariaRequired && !field.value);
      (goal?.field ? missing || fields[0] : form)?.focus();
    });
    // Not every browser tells that the focus leaves a field which is taken away.
    inject(DestroyRef).onDestroy(() => this.saves.saveTyped(this.at()));
  }

  ngOnInit(): void {
    if (this.recipients().length === 0) this.onUpdateRecipients.emit([CorporateOrderRecipient.createPristine()]);
  }

  protected add(isAtEnd: boolean): void {
    this.insert(CorporateOrderRecipient.createPristine(), isAtEnd);
  }

  protected duplicate(isAtEnd: boolean): void {
    const source = this.recipients().at(isAtEnd ? -1 : 0);
    this.insert(new CorporateOrderRecipient(source && fieldsOf(source)), isAtEnd);
  }

  protected type({ key }: CorporateOrderRecipient, field: RecipientField, text: string): void {
    this.saves.noteTyping(key);
    this.update((list) =>
      list.map((recipient) => (recipient.key === key ? withText(recipient, field, text) : recipient)),
    );
  }

  /** As he is by now: what was pasted just before may not have reached his form yet. */
  protected save({ key }: CorporateOrderRecipient): void {
    const typed = this.corporateOrder().recipients.find((recipient) => recipient.key === key);
    if (typed && !isBlank(fieldsOf(typed))) this.saves.save(this.at(), key);
  }

  protected async remove({ key }: CorporateOrderRecipient, place: number): Promise<void> {
    // The focus stays where the buyer has gone by then.
    const isGone = (await this.saves.remove(this.at(), key)) && this.cardOf(key)?.contains(document.activeElement);
    const next = this.corporateOrder().recipients[place] ?? this.corporateOrder().recipients.at(-1);
    if (isGone && next) this.goal.set({ key: next.key });
    else if (isGone) this.host.querySelector('h2')!.focus();
  }

  protected async upload(): Promise<void> {
    const { order, merchantId } = this.at();
    const data: UploadDialogData = {
      merchantId,
      corporateOrderId: order.id,
      recipients: order.recipients,
      settled: this.underWay.settled(),
    };
    const load = () =>
      import('./upload/upload-recipients-file-dialog.component').then(
        (module) => module.UploadRecipientsFileDialogComponent,
      );
    const answer = await this.dialogs.open<CorporateOrderRecord>(load, { data });
    if (answer) order.update(answer);
  }

  private cardOf(key: number): Element | null {
    return this.host.querySelector(`[data-key="${key}"]`);
  }

  private insert(recipient: CorporateOrderRecipient, isAtEnd: boolean): void {
    this.update((list) => (isAtEnd ? [...list, recipient] : [recipient, ...list]));
    this.goal.set({ key: recipient.key, field: 'first' });
  }

  /** Changes the list as it is by now: what the page shows may be a letter behind. */
  private update(change: (list: readonly CorporateOrderRecipient[]) => readonly CorporateRecipient[]): void {
    this.onUpdateRecipients.emit(change(this.corporateOrder().recipients));
  }
}
