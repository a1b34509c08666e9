export type { CurrentStore, LoginType } from './customer/customer-session';
export { CustomerService } from './customer/customer.service';
export { CustomerStore } from './customer/customer-store';
export { CustomerWidgetService } from './customer/customer-widget.service';
export { LoginFlow } from './login/login-flow.service';
export { LoginSelectorComponent } from './login/login-selector.component';
export { type FieldReader, LoginStepComponent } from './login/step/login-step.component';
export { SendAgainComponent } from './login/step/send-again.component';
