import type { BusinessUser } from '../../core/rest/answers';
import { Merchant } from '../../kit/merchant/merchant';
import { recordModel } from '../../shared/record-model';

const readUser = (record: BusinessUser): BusinessUser => ({
  ...record,
  permissions: record.permissions ?? {},
  user_permissions_role: record.user_permissions_role ?? {},
});

/** Somebody with rights in a business. */
export class EntityUser extends recordModel<BusinessUser>() {
  static fromAPI(record: BusinessUser): EntityUser {
    return new EntityUser(readUser(record));
  }

  get metadata() {
    return this.entity_metadata;
  }
}

/** Somebody who buys for a business. */
export class MerchantAppUser extends EntityUser {
  static override fromAPI(record: BusinessUser): MerchantAppUser {
    return new MerchantAppUser({
      ...readUser(record),
      merchant: new Merchant(record.merchant),
      associated_merchants: (record.associated_merchants ?? []).map((merchant) => new Merchant(merchant)),
    });
  }

  /** By what he gets messages. Until somebody has chosen, that is email. */
  get enabledNotificationChannels(): readonly string[] {
    return this.metadata?.notification_settings?.promotional_channels ?? ['email'];
  }

  get isEmailEnabled(): boolean {
    return this.enabledNotificationChannels.includes('email');
  }
}
