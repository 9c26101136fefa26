import { createNavigationContainerRef, type ParamListBase } from '@react-navigation/native';

/**
 * The root navigator, for code that is no screen. It stands apart because it loads the navigation
 * library, which a process without a screen never needs.
 */
export const navigationRef = createNavigationContainerRef<ParamListBase>();
