import { Platform } from 'react-native';

/** The phone's system: "android" or "ios". */
export const systemName: string = Platform.OS;
