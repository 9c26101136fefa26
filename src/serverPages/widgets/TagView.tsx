/*
 * Draws a tag as a button, a rich text or both, inside a view that takes its style from the same
 * record.
 */
import { View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { TagValue } from '@/network/wire/value';
import { useTapAction } from '@/serverPages/actions/useTapAction';

/** The tag of a header or a tab. Cards use the same record, but draw its plain `text`. */
export function TagView({
  style,
  actionButton,
  richText,
  tooltipText,
  verticalTooltipPosition,
  horizontalTooltipPosition,
}: TagValue) {
  // Only the button runs an action; a press on the rich text does nothing here. The tooltip
  // belongs to the button too, so it is dropped if `actionButton` has no value. With neither part,
  // the styled view is still drawn, but empty.
  const tap = useTapAction();
  return (
    <View style={drawableStyle(style)}>
      {actionButton?.value ? (
        <TesselButton
          value={actionButton.value}
          tooltipText={tooltipText}
          verticalTooltipPosition={verticalTooltipPosition}
          horizontalTooltipPosition={horizontalTooltipPosition}
          onClick={() => tap(actionButton.action)}
        />
      ) : null}
      {richText?.text ? (
        <TesselRichTextView richTextValue={richText} variant={TypographyVariant.Body1} />
      ) : null}
    </View>
  );
}
