import { View } from 'react-native';
import { useTapAction } from '@/actions/useTapAction';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { drawableStyle } from '@/designsystem/styles/drawableStyle';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { TagValue } from '@/network/wire/TagValue';

/** The tag of headers and tabs. Cards draw the same record by its plain `text`. */
export function TagView({
  style,
  actionButton,
  richText,
  tooltipText,
  verticalTooltipPosition,
  horizontalTooltipPosition,
}: TagValue) {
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
