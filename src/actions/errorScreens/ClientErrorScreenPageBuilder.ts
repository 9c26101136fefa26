import { ScreenType } from '@/navigation/ScreenType';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import type { ServerTextStyle } from '@/network/wire/ServerStyle';
import { ownEntry } from '@/platform/json/ownEntry';
import { isIOS } from '@/platform/system/platform';
import type { ErrorScreenData } from './ErrorScreenData';
import { ErrorScreenPageData } from './ErrorScreenPageData';
import {
  ErrorScreenRichActionCardBSCommonStyle,
  ErrorSheetDescriptionStyle,
  ErrorSheetTitleStyle,
} from './errorScreenStyles';

/**
 * The error screen as it is shown: in a bottom sheet or, for any other `pageScreenType`, as a full
 * page. A type that only the server knows leads back to where the user came from.
 */
export function ClientErrorScreenPageBuilder(
  type: string,
  pageScreenType?: string,
  bottomInset = 0,
): ErrorScreenData {
  const screen =
    ownEntry(ErrorScreenPageData, type) ?? ErrorScreenPageData.SOMETHING_WENT_WRONG_GO_BACK;
  if (pageScreenType === ScreenType.BottomSheet) {
    return forSheet(screen);
  }
  return type === 'SMS_FAILURE' && isIOS
    ? { ...screen, style: { ...screen.style, marginBottom: bottomInset } }
    : screen;
}

function forSheet(screen: ErrorScreenData): ErrorScreenData {
  return {
    ...screen,
    style: screen.style && ErrorScreenRichActionCardBSCommonStyle,
    icon: screen.icon && { ...screen.icon, width: 132, height: 132 },
    title: restyled(screen.title, ErrorSheetTitleStyle),
    description: restyled(screen.description, ErrorSheetDescriptionStyle),
  };
}

function restyled(
  text: RenderableComponent<RichTextValue> | undefined,
  style: ServerTextStyle,
): RenderableComponent<RichTextValue> | undefined {
  return text?.value ? { ...text, value: { ...text.value, style } } : text;
}
