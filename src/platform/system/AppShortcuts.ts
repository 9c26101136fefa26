import { nativeModule } from '@/native/nativeModule';

/** Home-screen shortcuts; `popInitialAction` tells the one that started the app. */
export const AppShortcuts = nativeModule('ReactAppShortcuts');

/** Kinds of home-screen shortcut that the app acts on. */
export const QuickActionTypes = { QR_SCAN: 'QR_SCAN' } as const;
