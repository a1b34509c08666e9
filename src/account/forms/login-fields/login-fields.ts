import type { ConfigReader } from '../../../core/configuration/config-reader';
import type { FieldTable } from '../../../kit/form-fields/field-table';
import { FacebookLoginButtonInputComponent } from './facebook-login-button-input.component';
import { GoogleLoginButtonInputComponent } from './google-login-button-input.component';

/** Fields that only forms about accounts have, as far as the installation knows the providers. */
export const loginFields = ({ facebookAppId, googleAuthClientId }: ConfigReader): FieldTable => ({
  ...(facebookAppId && { facebook_login_button: FacebookLoginButtonInputComponent }),
  ...(googleAuthClientId && { google_login_button: GoogleLoginButtonInputComponent }),
});
