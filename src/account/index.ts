export { LoginFlow } from './login/login-flow.service';
export { LoginSelectorComponent } from './login/login-selector.component';
export { type FieldReader, LoginStepComponent } from './login/step/login-step.component';
export { SendAgainComponent } from './login/step/send-again.component';
