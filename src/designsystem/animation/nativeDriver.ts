import { Platform } from 'react-native';

/** Whether the phone itself can move a view; a browser's animations run in the app's own code. */
export const nativeDriver = Platform.OS !== 'web';
