import { Platform } from 'react-native';

/** The running system as the toolkit names it: "android" or "ios" on a phone. */
export const systemName: string = Platform.OS;
