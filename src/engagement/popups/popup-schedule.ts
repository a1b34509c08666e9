import { EnvironmentInjector, Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { NotificationPreferences, PopupRecord } from '../../core/rest/answers';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { readRecord } from '../../kit/state/record-input';
import { Logger } from '../../shared/logger';
import { UNDERAGE_PAGE } from '../../shared/store-pages';
import { watchShopper } from './interruption';
import { hasOpener, openerFor } from './popup-openers';
import { AGE_QUESTION, SMS_OPTIN, isDue } from './popup-rules';

/** What the page hands over, as JSON text; the server is asked for the rest. */
export interface GivenPopups {
  readonly popups?: string | null;
  readonly notificationPreferences?: string | null;
}

function read<T>(text: string | undefined, complaint: string): T | undefined {
  const readable = readRecord<T>(text);
  if (!readable) Logger.warn(complaint, text);
  return readable?.record;
}

/** Browsers take a longer wait for none at all. No page stays open for so long. */
const LONGEST_WAIT_MS = 2 ** 31 - 1;

const complain = (failure: unknown) => Logger.warn('[PopupManagerComponent] No popup could be opened:', failure);

/** Whether the browser keeps anything for the next page. The shared store hides that it does not. */
function isForgetful(): boolean {
  const key = 'qz_popup_trial';
  try {
    localStorage.setItem(key, key);
    localStorage.removeItem(key);
    return false;
  } catch {
    return true;
  }
}

/** Decides which of the store's popups this page opens, and when. */
@Injectable({ providedIn: 'root' })
export class PopupSchedule {
  private readonly customers = inject(CustomerManager);
  private readonly injector = inject(EnvironmentInjector);
  private readonly popups = inject(PopupManagerService);

  private end?: () => void;
  /** Keys of what has come up by itself. A page that puts its element elsewhere, or in again, is still the same. */
  private readonly cameUp: string[] = [];
  private readonly open = new Set<string>();

  /**
   * There is one schedule for the page: whoever comes last has it.
   *
   * @returns ends it
   */
  start(given: GivenPopups): () => void {
    this.end?.();
    const startedAt = Date.now();
    const shopper = watchShopper();
    const list = this.list(given);
    let timer: ReturnType<typeof setTimeout> | undefined;
    let turn = 0;

    const plan = async () => {
      const current = ++turn;
      const popups = await list;
      // Most stores' pages need not ask what the customer wants to hear of.
      const channels = popups.some(({ key }) => key === SMS_OPTIN) ? await this.channels(given) : undefined;
      const [popup] = await this.due(popups, channels);
      if (current !== turn || !popup) return;
      const wait = startedAt + (popup.timeout_in_seconds ?? 0) * 1000 - Date.now();
      if (wait > LONGEST_WAIT_MS) return;
      timer = setTimeout(() => {
        const mayOpen = async () =>
          (popup.key === AGE_QUESTION || !shopper.isBusy()) &&
          // Another tab may have shown it meanwhile.
          (await this.due([popup], channels)).length > 0 &&
          current === turn;
        void this.show(popup, mayOpen);
      }, wait);
    };

    const openByKey = async (event: Event) => {
      const { key } = (event as CustomEvent<{ readonly key?: string } | null>).detail ?? {};
      const popup = (await list).find((candidate) => candidate.key === key);
      if (popup) await this.show(popup);
      else Logger.log(`Couldn't find popup for key: ${key}`);
    };

    // The visitor may become known only later, and another one may sign in.
    let plannedFor: unknown = null;
    const forget = this.customers.onChange(({ id }) => {
      if (id === plannedFor) return;
      plannedFor = id;
      clearTimeout(timer);
      plan().catch(complain);
    }, true);
    window.addEventListener('openPopup', openByKey);

    const end = () => {
      turn++;
      clearTimeout(timer);
      forget();
      shopper.end();
      window.removeEventListener('openPopup', openByKey);
    };
    this.end = end;
    return end;
  }

  private async list({ popups }: GivenPopups): Promise<readonly PopupRecord[]> {
    const list = read<readonly PopupRecord[]>(await this.popups.handlePopups(popups), "couldn't parse popups");
    return Array.isArray(list) ? list.filter(hasOpener) : [];
  }

  private async channels({ notificationPreferences }: GivenPopups): Promise<readonly string[] | undefined> {
    const text = await this.popups.handleNotificationPreferences(notificationPreferences);
    return read<NotificationPreferences>(text, "couldn't parse engagementConfig")?.promotional_channels ?? undefined;
  }

  /** Those that may open by themselves, in the store's order. */
  private async due(popups: readonly PopupRecord[], channels?: readonly string[]): Promise<readonly PopupRecord[]> {
    // A visitor who has just said that he is too young is not asked again.
    if (window.location.pathname === UNDERAGE_PAGE) return [];
    const shown = await this.popups.getInvocationTimes();
    const approved = await this.popups.getApprovalTimes();
    const isForgotten = isForgetful();
    return popups.filter((popup) => {
      const isAgeQuestion = popup.key === AGE_QUESTION;
      if (isAgeQuestion ? this.cameUp.includes(AGE_QUESTION) : this.cameUp.length) return false;
      const name = this.nameOf(popup);
      return isDue(popup, { shown: shown[name], approved: approved[name], channels, isForgotten });
    });
  }

  /** @param mayOpen asked once nothing is left to load; without it somebody has asked for the popup */
  private async show(popup: PopupRecord, mayOpen?: () => Promise<boolean>): Promise<void> {
    const name = this.nameOf(popup);
    try {
      const opener = await openerFor(popup, this.injector);
      // Two clicks open it once.
      if (this.open.has(name) || (mayOpen && !(await mayOpen()))) return;
      if (mayOpen) this.cameUp.push(popup.key);
      this.open.add(name);
      await opener.call(popup).finally(() => this.open.delete(name));
    } catch (failure) {
      complain(failure);
    }
  }

  private nameOf({ key, id }: PopupRecord): string {
    return this.popups.buildPopupLocalStoreUuid(key, id);
  }
}
