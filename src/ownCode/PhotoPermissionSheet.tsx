/*
 * Shows the settings error card as a sheet that stays visible for as long as its parent renders
 * it. The card is built on each render from the error screen data, with a button of its own and
 * the current bottom inset.
 */
import { ErrorCardSheet } from '@/actions/errorScreens/ErrorCardSheet';
import { clientAction } from '@/actions/errorScreens/errorScreenActions';
import { ErrorScreenTypes, getErrorScreenData } from '@/actions/errorScreens/getErrorScreenData';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { CUSTOM_BUTTON } from '@/scan/scannerSheets';

/**
 * Only the value is taken from CUSTOM_BUTTON; the action is set here.
 */
const OPEN_SETTINGS_BUTTON: RenderableComponent<ButtonValue> = {
  value: CUSTOM_BUTTON.value,
  action: clientAction('CALLBACK_FUNCTION'),
};

/** Leads to the system's settings, the one place where photos can be allowed again. */
export function PhotoPermissionSheet({ onClose }: { onClose: () => void }) {
  const { insets } = usePlatformSafeArea();
  const card = getErrorScreenData(
    ErrorScreenTypes.SETTINGS,
    false,
    OPEN_SETTINGS_BUTTON,
    insets.bottom,
  );
  return <ErrorCardSheet isVisible onClose={onClose} card={card} />;
}
