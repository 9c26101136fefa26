import { nativeModule } from '@/native/nativeModule';

/** Home-screen shortcuts; `popInitialAction` tells the one that started the app. */
export const AppShortcuts = nativeModule('ReactAppShortcuts');
