import { nativeModule } from '@/native/nativeModule';
import { WEB_DOMAIN } from '@/platform/settings/buildSettings';

/**
 * The navigator doesn't open links by itself: the launch finds out where each one leads. The
 * prefixes are those of all addresses that open the app.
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
