/** Taken from their room by themselves, as all screens of this folder are. */
export { CustomerLoginComponent, CustomerRegisterComponent, RegistrationHints } from '../../account';
