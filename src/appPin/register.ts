import { registerActionCase } from '@/actions/actionCases';
import { forgetAppPin, setAppPin } from './pinActions';

registerActionCase('KVUPI__CLIENT_SET_MPIN', setAppPin);
registerActionCase('KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP', forgetAppPin);
registerActionCase('KVLOGIN__FORGOT_APP_PIN', forgetAppPin);
