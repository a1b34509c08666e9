import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { faArrowUp } from '@fortawesome/free-solid-svg-icons/faArrowUp';
import { faPenToSquare } from '@fortawesome/free-regular-svg-icons/faPenToSquare';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import type { Product, ProductRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { ContainerComponent } from '../../content';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { AddressSuggestionsDirective } from '../../kit/address-field/address-suggestions.directive';
import { afterDrawing } from '../../kit/state/after-drawing';
import { notFoundText } from '../../locations';
import { constructOption, openProductOffers } from '../../product-page';
import { DeliveringStores } from './delivering-stores';
import { drawPrompts } from './sample-prompts';
import { ZembyChat } from './zemby-chat';

const PROMPTS = 4;

/**
 * An assistant that recommends bottles: it asks where they are to go, and then answers questions with products of the
 * stores that deliver there. The conversation outlives the page for a day, or until the shopper signs out.
 */
@Component({
  selector: 'qz-zemby-bot',
  imports: [AddressSuggestionsDirective, ContainerComponent, IconComponent],
  providers: [DeliveringStores, ZembyChat],
  templateUrl: './zemby-bot.component.html',
  styleUrl: './zemby-bot.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ZembyBotComponent {
  private readonly actions = inject(ElementActionsService);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly leaving = inject(DestroyRef);
  protected readonly chat = inject(ZembyChat);
  protected readonly stores = inject(DeliveringStores);
  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');
  private readonly addressField = viewChild<ElementRef<HTMLElement>>('addressField');
  private readonly promptField = viewChild<ElementRef<HTMLElement>>('promptField');

  protected readonly icons = { faArrowUp, faPenToSquare };
  protected readonly notFoundText = notFoundText;
  protected readonly samplePrompts = drawPrompts(PROMPTS);
  protected readonly addressInput = signal('');
  protected readonly promptInput = signal('');
  /** What an earlier page has left is known. */
  protected readonly isRestored = signal(false);
  protected readonly readyToQuery = computed(() => this.stores.selectedAddress() !== undefined);
  protected readonly hasMessages = computed(() => this.readyToQuery() && this.chat.context().messages.length > 0);
  protected readonly loadingStores = computed(() => this.stores.search.state() === 'loading');

  /** The shopper has begun or ended the step with the address: he goes on in the field of the next one. */
  private isGoingOn = false;

  constructor() {
    void this.start();
    // The list is anchored at its end. Only whoever has scrolled up has to be brought back.
    afterDrawing(
      () => [this.chat.context(), this.chat.promptResponseError()],
      () => void this.scroller()?.nativeElement.scrollTo({ top: 0 }),
    );
    afterDrawing(
      () => ({ isReady: this.readyToQuery(), isLoading: this.loadingStores() }),
      ({ isLoading }) => {
        if (isLoading) return;
        if (this.isGoingOn) this.field?.focus({ preventScroll: true });
        this.isGoingOn = false;
      },
    );
  }

  private get field(): HTMLElement | undefined {
    return (this.promptField() ?? this.addressField())?.nativeElement;
  }

  protected onAddressSelected(suggestion: { readonly description: string } | null): void {
    if (!suggestion) return;
    this.addressInput.set(suggestion.description);
    void this.findStores();
  }

  /** Without the maps service there are no suggestions, and an address still counts. */
  protected onAddressSubmit(event: Event): void {
    event.preventDefault();
    if (this.addressInput().trim() && !this.loadingStores()) void this.findStores();
  }

  protected onChatSubmit(event: Event): void {
    event.preventDefault();
    this.sendMessage(this.promptInput());
  }

  protected setPrompt(text: string): void {
    this.sendMessage(text);
    // The button that had the focus is gone.
    this.field?.focus({ preventScroll: true });
  }

  protected sendMessage(text: string): void {
    if (this.chat.sendMessage(text)) this.promptInput.set('');
  }

  protected askAgain(): void {
    this.chat.askAgain();
    this.field?.focus({ preventScroll: true });
  }

  protected clearChat(): void {
    this.chat.clearChat();
    this.promptInput.set('');
    this.field?.focus({ preventScroll: true });
  }

  protected changeSelectedAddress(): void {
    this.isGoingOn = true;
    this.forget();
  }

  private forget(): void {
    this.chat.clearChat();
    this.stores.forget();
    this.promptInput.set('');
    this.addressInput.set('');
  }

  protected async findStores(): Promise<void> {
    this.isGoingOn = true;
    await this.stores.find(this.addressInput().trim());
  }

  private async start(): Promise<void> {
    await this.stores.restore();
    await this.chat.restore();
    if (this.leaving.destroyed) return;
    this.isRestored.set(true);
    this.forgetAtSignOut();
    this.takeOverOpening();
  }

  /** What one shopper has told is for nobody after him. */
  private forgetAtSignOut(): void {
    let before = this.customers.getCustomer();
    const stop = this.customers.onChange((customer) => {
      if (before.isLoggedIn && !sameId(before.id, customer.id)) this.forget();
      before = customer;
    });
    this.leaving.onDestroy(stop);
  }

  /** As long as the assistant knows where bottles are to go, every product of the page opens with its offers there. */
  private takeOverOpening(): void {
    const { actions } = this;
    const former = actions.openProduct;
    const own: typeof former = (product, ...more) =>
      !this.leaving.destroyed && this.readyToQuery()
        ? this.openProductModal(product)
        : former.call(actions, product, ...more);
    actions.openProduct = own;
    this.leaving.onDestroy(() => {
      // Another assistant may have come since; it goes on to the former one by itself.
      if (actions.openProduct === own) actions.openProduct = former;
    });
  }

  private openProductModal({ id, option }: Product | ProductRecord): Promise<unknown> {
    return openProductOffers(this.dialogs, {
      productId: id ?? '',
      availableMerchants: this.stores.availableMerchants(),
      entityId: this.config.actualEntity?.id,
      option: option ? constructOption([option]) : undefined,
      passedAddressObject: this.stores.selectedAddress(),
    });
  }
}
