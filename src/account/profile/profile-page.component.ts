import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type Type,
  computed,
  effect,
  inject,
  untracked,
} from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { PageAddress } from '../../shared/page-address';
import { PROFILE_SECTIONS } from './profile-sections';
import { ProfilePageTitleComponent } from './profile-page-title.component';

/** A customer's account: the section that the page's address names. Without one the page shows what it holds itself. */
@Component({
  selector: 'qz-profile-page',
  imports: [LateComponentDirective, LoadFailureComponent, ProfilePageTitleComponent],
  template: `
    @if (section(); as shown) {
      <qz-profile-page-title />
      <div id="profile-content">
        @if (component.state() === 'failed') {
          <qz-load-failure [reason]="component.error()" (again)="component.retry()" />
        } @else if (customer().isLoggedIn && component.value(); as type) {
          <ng-container [qzLateComponent]="type" [inputs]="shown.inputs?.(customer()) ?? {}" />
        } @else {
          <div class="qz-loading-bar" role="status" aria-label="Loading"></div>
        }
      </div>
    } @else {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .qz-loading-bar {
      height: 190px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageComponent {
  private readonly customers = inject(CustomerManager);
  private readonly profile = inject(ProfilePageService);

  protected readonly customer = computed(() => this.customers.getCustomer());
  protected readonly section = computed(() => {
    const option = this.profile.getSelectedOption();
    const key = option && (this.profile.getSelectedSubOption() ?? option).key;
    const { isReady, isLoggedIn } = this.customer();
    return key && (isLoggedIn || !isReady) ? PROFILE_SECTIONS[key] : undefined;
  });
  protected readonly component = latestLoad<Type<unknown>>();

  constructor() {
    const follow = () => {
      if (new PageAddress().get('section')) this.profile.setCurrentOptionFromUrl();
      else this.profile.resetSelectedOption();
    };
    follow();
    window.addEventListener('popstate', follow);
    inject(DestroyRef).onDestroy(() => window.removeEventListener('popstate', follow));
    effect(() => {
      const load = this.section()?.load;
      if (load) untracked(() => void this.component.run(load));
    });
  }
}
