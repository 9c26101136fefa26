import { Platform } from 'react-native';

/** Whether native code can run animations. In a browser they run in JavaScript. */
export const nativeDriver = Platform.OS !== 'web';
