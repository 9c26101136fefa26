import { createNavigationContainerRef, type ParamListBase } from '@react-navigation/native';

/**
 * The root navigator, for code outside of the screens. It has its own file because it loads the
 * navigation library, which a process without a screen never needs.
 */
export const navigationRef = createNavigationContainerRef<ParamListBase>();
