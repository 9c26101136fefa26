import type { ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon } from '@/designsystem/icons/Icon';
import { ownEntry } from '@/platform/json';
import type { DynamicQRScannerThemes } from '@/platform/remoteConfig/defaults/scanSettings';
import { lazyView } from '@/platform/ui/lazyView';
import { HalfQrWindow, type WindowProps } from './ScannerWindow';

export interface CodeProps {
  width: number;
  height: number;
  style?: StyleProp<ViewStyle>;
}

const windows: Record<DynamicQRScannerThemes, ComponentType<WindowProps>> = {
  CHRISTMAS: lazyView(async () => (await import('./SeasonalWindows')).ChristmasWindow),
  VALENTINE: lazyView(async () => (await import('./SeasonalWindows')).ValentineWindow),
  REPUBLIC_DAY: lazyView(async () => (await import('./SeasonalWindows')).RepublicDayWindow),
  HALF_QR_WINDOW: HalfQrWindow,
};

const ValentineCode = lazyView<CodeProps>(
  async () => (await import('./ValentineCode')).ValentineCode,
);
const PlainCode = (props: CodeProps) => <Icon name="QRWithScanner" {...props} />;

/** Returns the window for a theme of the remote settings. Unknown themes get the plain window. */
export const DynamicQRScannerThemeMapper = (theme: string): ComponentType<WindowProps> =>
  ownEntry(windows, theme) ?? HalfQrWindow;

/** Returns the drawing of a code that the window shows while the camera is off. */
export const DynamicQRScanner = (theme: string): ComponentType<CodeProps> =>
  theme === 'VALENTINE' ? ValentineCode : PlainCode;
