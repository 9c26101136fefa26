import { createNavigationContainerRef, type ParamListBase } from '@react-navigation/native';

/** The root navigator, for code that is no screen. */
export const navigationRef = createNavigationContainerRef<ParamListBase>();
