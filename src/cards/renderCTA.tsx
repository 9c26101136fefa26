import type { ReactElement } from 'react';
import { ActivityIndicator, View, type StyleProp, type ViewStyle } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/TesselImageComponent';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { CardFooterCta } from '@/network/wire/CardValue';

/** The small link at the foot of a card; a spinner while its action runs. */
export function renderCTA(
  { image, title }: CardFooterCta,
  isLoading: boolean,
  containerStyle?: StyleProp<ViewStyle>,
): ReactElement {
  return isLoading ? (
    <ActivityIndicator />
  ) : (
    <View style={containerStyle}>
      {image ? <TesselImageComponent value={image} /> : null}
      {title ? (
        <TesselRichTextView
          richTextValue={title}
          variant={TypographyVariant.Body1}
          weight={FontWeight.Regular}
        />
      ) : null}
    </View>
  );
}
