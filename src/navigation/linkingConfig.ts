import { nativeModule } from '@/native/nativeModule';
import { WEB_DOMAIN } from '@/platform/settings/buildSettings';

/**
 * Links never change the stack by themselves: the launch finds out where each one leads. The
 * prefixes are those of the addresses that open the app.
 */
export const linkingConfig = {
  enabled: false,
  prefixes: [
    'kavora://',
    `https://${WEB_DOMAIN}`,
    `http://${WEB_DOMAIN}`,
    'upi://',
    'zeni://',
    'zeniM://',
    'kVora://',
  ],
  getInitialURL: () => nativeModule('AppLinks').getInitialURL(),
};
