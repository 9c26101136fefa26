/*
 * Shared constants for the look of error screens, error sheets and their buttons. Screen texts are
 * centred, while sheet texts are left-aligned and set an explicit line height. The objects are
 * passed around by reference, so code that needs a variant spreads one into a new object, as
 * `getErrorScreenData` does with the buttons.
 */
import { ButtonViewType } from '@/designsystem/button/buttonKinds';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { ServerTextStyle, ServerViewStyle } from '@/network/wire/style';
import type { ButtonValue } from '@/network/wire/value';

// These styles have the form of server styles, because error screens are drawn like cards from the
// server. Texts without a `fontWeight` are drawn in the regular weight.

export const ErrorScreenTitleStyle: ServerTextStyle = {
  fontSize: 24,
  fontWeight: 'bold',
  color: tesselColors.gray[800],
  textAlign: 'center',
  lineHeight: 28,
};

export const ErrorSheetTitleStyle: ServerTextStyle = {
  fontSize: 22,
  fontWeight: 'bold',
  color: tesselColors.secondary,
  textAlign: 'left',
  lineHeight: 26,
};

export const ErrorScreenDescriptionStyle: ServerTextStyle = {
  fontSize: 16,
  color: tesselColors.gray[500],
  textAlign: 'center',
};

export const ErrorSheetDescriptionStyle: ServerTextStyle = {
  fontSize: 16,
  fontWeight: 'normal',
  color: tesselColors.gray[500],
  textAlign: 'left',
  lineHeight: 20,
};

export const TitleContainerStyle: ServerViewStyle = { marginTop: 32 };

/**
 * The bottom margin is scaled once, when this module loads, so it keeps that value if the window
 * size changes later.
 */
export const DescriptionContainerStyle: ServerViewStyle = {
  marginBottom: tesselDimension.normalizeHorizontal(12),
  marginTop: 4,
};

export const ErrorScreenRichActionCardCommonStyle: ServerViewStyle = {
  justifyContent: 'space-between',
  gap: 24,
  flex: 1,
  alignItems: 'center',
};

/**
 * Without `flex`, the card doesn't ask to fill its parent, so `space-between` spreads the children
 * only if something else gives the card spare height.
 */
export const ErrorScreenRichActionCardBSCommonStyle: ServerViewStyle = {
  justifyContent: 'space-between',
  flexDirection: 'column',
  alignItems: 'flex-start',
  paddingTop: 0,
  paddingBottom: 24,
};

export const ErrorScreenSolidButtonStyle: ButtonValue = {
  title: 'Try again',
  type: 'AndroidEvent',
  buttonViewType: ButtonViewType.SOLID,
  buttonTextWeight: 'semibold',
  buttonTextSize: 16,
};

/**
 * Takes over the title and text settings from the solid button, so a change there also changes
 * this one.
 */
export const ErrorScreenSecondaryButtonStyle: ButtonValue = {
  ...ErrorScreenSolidButtonStyle,
  buttonViewType: ButtonViewType.OUTLINE,
};
