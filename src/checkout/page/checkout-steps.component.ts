/*
 * Draws the sections of a checkout and decides which step is open, locked, marked as faulty or
 * next in line. StepPosition holds the current step and gets its list from the steps that can be
 * opened, while ShownSteps gives access to the step components for their values and dialogs. Next
 * and header clicks change the position; effects then track the visit, and the focus follows after
 * drawing.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { faAngleRight } from '@fortawesome/free-solid-svg-icons/faAngleRight';
import { faAngleUp } from '@fortawesome/free-solid-svg-icons/faAngleUp';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { faCircleExclamation } from '@fortawesome/free-solid-svg-icons/faCircleExclamation';
import { faPencil } from '@fortawesome/free-solid-svg-icons/faPencil';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { SellerConfig } from '../../core/configuration/seller-config';
import { IconComponent } from '../../core/display/icon.component';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { afterDrawing } from '../../kit/state/after-drawing';
import type { CheckoutSection, CheckoutStepConfig } from '../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../kit/steps/checkout-status';
import { CheckoutStepsDirective } from '../../kit/steps/checkout-steps.directive';
import { RichTextComponent } from '../../kit/steps/rich-text.component';
import { ShownSteps } from '../../kit/steps/shown-steps';
import { isFocusFree } from '../../shared/focus-place';
import { StepPosition } from '../framework/step-position';
import { StepsConfig } from '../framework/steps-config';

/** The steps of a checkout, section by section. One of them is open, and leads on to the next. */
@Component({
  selector: 'qz-checkout-steps',
  imports: [
    CheckoutStepsDirective,
    IconComponent,
    RichTextComponent,
    SafeHtmlDirective,
    SpinnerComponent,
    TooltipDirective,
  ],
  templateUrl: './checkout-steps.component.html',
  styleUrl: './checkout-steps.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutStepsComponent {
  readonly sections = input<readonly CheckoutSection[]>([]);
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /** The step that the server's last refusal was about. */
  readonly faultyStep = input('');

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly analytics = inject(AnalyticsManager);
  private readonly config = inject(SellerConfig);
  private readonly position = inject(StepPosition);
  protected readonly shownSteps = inject(ShownSteps);
  protected readonly stepsConfig = inject(StepsConfig);

  protected readonly openIcon = faAngleUp;
  /** Steps that the shopper has been in. One that he left without a value is marked. */
  private readonly visited = signal<ReadonlySet<string>>(new Set());
  /** Steps whose dialog he has seen. Who has answered in one isn't led there again. */
  private readonly asked = new Set<string>();

  /** A guest fills in everything on one sheet. */
  protected readonly isGuest = computed(() => this.checkoutStatus().customer.isGuestCustomerCheckout);
  /**
   * Steps that are always open, disabled or empty are left out, so Next passes over them and the
   * position is never laid out with them.
   */
  private readonly openable = computed(() =>
    this.sections().flatMap(({ steps }) =>
      steps.filter((step) => !step.alwaysOpen && !step.isDisabled && !this.isEmpty(step)),
    ),
  );
  /**
   * At most two names: the last section and the one before it. With a single section both are the
   * same.
   */
  private readonly lastSections = computed(() =>
    this.sections()
      .slice(-2)
      .map(({ section }) => section),
  );

  constructor() {
    // Whenever the list of openable steps changes, the position is laid out again, untracked so
    // that its own signals don't trigger this effect.
    effect(() => {
      const steps = this.openable().map(({ value }) => value);
      untracked(() => this.position.layOut(steps));
    });
    effect(() => {
      const step = this.position.current();
      if (step) untracked(() => this.enter(step));
    });
    // Waits for drawing, because the header to be focused may not be on the page yet, nor the old
    // panel hidden.
    afterDrawing(this.position.current, (step) => this.followFocus(step));
  }

  /**
   * Also false while the step isn't registered among the shown ones.
   */
  protected asksInDialog({ value }: CheckoutStepConfig): boolean {
    return this.shownSteps.find(value)?.openDialog !== undefined;
  }

  /**
   * A step that asks in a dialog never counts as current, even when the position is on it, so it
   * opens no panel and gets no Next button on that account.
   */
  protected isCurrent(step: CheckoutStepConfig): boolean {
    return !this.asksInDialog(step) && this.position.current() === step.value;
  }

  /** Its header says it all. */
  private isEmpty({ noContent, value }: CheckoutStepConfig): boolean {
    return Boolean(noContent) && !this.stepsConfig.description(value);
  }

  protected isOpen(step: CheckoutStepConfig): boolean {
    // Comes first, so an empty step stays closed even for a guest, whose other steps are all open.
    if (this.isEmpty(step)) return false;
    return this.isGuest() || Boolean(step.alwaysOpen || step.expandByDefault) || this.isCurrent(step);
  }

  protected isLocked(step: CheckoutStepConfig): boolean {
    return this.isGuest() || Boolean(step.isDisabled || step.alwaysOpen) || this.isEmpty(step);
  }

  protected hasHeader({ hideHeader, value }: CheckoutStepConfig): boolean {
    return !hideHeader && !(this.isGuest() && value === 'offerType');
  }

  protected hasError({ value }: CheckoutStepConfig): boolean {
    // A step is judged only after it has been left, so the shopper sees no error while still
    // filling it in. A step without hasValue is never marked this way, only by a refusal of the
    // server.
    const isLeft = this.visited().has(value) && this.position.current() !== value;
    return this.faultyStep() === value || (isLeft && this.shownSteps.find(value)?.hasValue?.() === false);
  }

  protected iconOf(step: CheckoutStepConfig) {
    // The order matters: the current step shows the pencil even if it is faulty, and an error wins
    // over the check mark.
    if (this.isCurrent(step)) return faPencil;
    if (this.hasError(step)) return faCircleExclamation;
    return this.shownSteps.find(step.value)?.hasValue?.() ? faCheck : faAngleRight;
  }

  protected actionOf({ value, panelDescriptionConfig }: CheckoutStepConfig): string {
    const { withValue, withOutValue } = panelDescriptionConfig ?? { withValue: 'Edit', withOutValue: 'Add' };
    return this.shownSteps.find(value)?.hasValue?.() ? withValue : withOutValue;
  }

  protected hasNextButton(step: CheckoutStepConfig, { section }: CheckoutSection): boolean {
    const isLastSection = this.lastSections().at(-1) === section;
    return (
      !step.hideNextButton && !this.isGuest() && !this.config.portfolioMode && this.isCurrent(step) && !isLastSection
    );
  }

  /** The step before the order summary is the last one to fill in. */
  protected nextLabel({ value }: CheckoutStepConfig, { section, steps }: CheckoutSection): string {
    // Looks for the last step of the section that can be opened. With steps A, B and C, where C is
    // always open, B is the last one and reads "Done", provided its section is the one before the
    // last.
    const last = steps.findLast((step) => this.openable().includes(step));
    return this.lastSections()[0] === section && last?.value === value ? 'Done' : 'Next';
  }

  protected next({ value }: CheckoutStepConfig): void {
    const steps = this.openable();
    // After the last step the index runs past the end and gives undefined. A step that isn't in
    // the list has index -1, so the first openable step follows.
    const following = steps[steps.findIndex((step) => step.value === value) + 1];
    const isAnswered =
      following && this.asked.has(following.value) && this.shownSteps.find(following.value)?.hasValue?.();
    if (following && !isAnswered) this.askInDialog(following);
    // With steps A, B and C, where B was answered in its dialog, Next on A moves on from B, so B
    // isn't asked again. Otherwise it moves on from A.
    this.position.moveOn(isAnswered ? following.value : value);
    if (!following) this.focusHeader(value);
  }

  protected headerClicked(step: CheckoutStepConfig): void {
    // For steps without a dialog the header is a toggle: pressing the current one closes it.
    if (this.asksInDialog(step)) this.askInDialog(step);
    else this.position.open(this.isCurrent(step) ? undefined : step.value);
  }

  private askInDialog({ value }: CheckoutStepConfig): void {
    const step = this.shownSteps.find(value);
    if (!step?.openDialog) return;
    // Noted even if the shopper closes the dialog without an answer; next() also checks hasValue,
    // so an unanswered step is asked again.
    this.asked.add(value);
    step.openDialog();
  }

  private enter(step: string): void {
    this.analytics.trackEvent({ category: 'Checkout', action: 'StepChange', label: step });
    // A new set each time, because a signal compares by reference and wouldn't notice a change
    // inside the old one.
    this.visited.update((visited) => new Set(visited).add(step));
  }

  /** The focus goes on with the checkout: the step in which the shopper has just chosen is closed. */
  private followFocus(step: string | undefined): void {
    // The focus is moved only when it is free or stuck in a hidden part; a shopper who is busy
    // elsewhere on the page keeps his place.
    const isLost = isFocusFree() || document.activeElement?.closest('[hidden]');
    // No step may follow the one that he left, as after an address to which the store does not deliver.
    if (!isLost || !this.position.hasMoved()) return;
    // With no step open, the focus returns to the header of the step that was just left.
    const goal = step ?? this.position.left();
    // All of a guest's steps are open, and he begins with the first one, which has no header to press.
    if (!this.isGuest()) this.focusHeader(goal);
    else if (!this.position.left()) this.host.querySelector('h2')?.focus();
  }

  private focusHeader(step = ''): void {
    // The step name goes into a selector, so it is escaped. A step without a header simply leaves
    // the focus where it is.
    this.host.querySelector<HTMLElement>(`[data-hook="step-header-${CSS.escape(step)}"]`)?.focus();
  }
}
