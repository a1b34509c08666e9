import { nativeBridge } from '../../shared/native-bridge';
import { settings } from '../../shared/settings';

/** The providers that the phone has a plugin for, and the installation an identifier. */
export const phoneLogins = () => {
  const phone = nativeBridge();
  return {
    google: Boolean(settings.googleAuthClientId && phone?.googleLogin),
    facebook: Boolean(settings.facebookAppId && phone?.facebookLogin),
    apple: Boolean(phone?.appleLogin),
  };
};
