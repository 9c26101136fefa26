import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { useSingleTap } from '@/actions/useTapAction';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { CardFooterCta, RichActionCard } from '@/network/wire/card';
import type { RenderableComponent } from '@/network/wire/value';
import { listOf } from '@/platform/json';
import { ButtonViewWithActionHandler } from './CardButtons';
import { RichCardView } from './RichCardView';

interface Props extends RichActionCard {
  /** Laid over the style of the box that holds the buttons. */
  buttonContainerStyle?: StyleProp<ViewStyle>;
}

/** A card that ends in choices: buttons, and a small link below them. */
export function RichActionCardView({
  style,
  buttons,
  buttonListOrientationType,
  buttonContainerStyle,
  footerCTA,
  ...card
}: Props) {
  const { formatViewStylesForUI } = useStyles();
  const { alignItems, justifyContent, flex, flexDirection, width } = style ?? {};
  const isColumn = buttonListOrientationType === 'PORTRAIT';
  return (
    <View style={formatViewStylesForUI(style)}>
      <RichCardView {...card} style={{ alignItems, justifyContent, flex, flexDirection, width }} />
      {buttons ? (
        <View style={[styles.buttons, buttonContainerStyle, isColumn ? styles.column : styles.row]}>
          {listOf(buttons).map((button, index) => (
            <ButtonViewWithActionHandler key={index} button={button} />
          ))}
        </View>
      ) : null}
      {footerCTA ? <Footer {...footerCTA} /> : null}
    </View>
  );
}

/** A small link; a spinner stands in for it while its action runs. */
function Footer({ value, action }: RenderableComponent<CardFooterCta>) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  const link = value ? (
    <View style={styles.footer}>
      {value.image ? <TesselImageComponent value={value.image} /> : null}
      {value.title ? (
        <TesselRichTextView
          richTextValue={value.title}
          variant={TypographyVariant.Body1}
          weight={FontWeight.Regular}
        />
      ) : null}
    </View>
  ) : null;
  return (
    <Pressable role="button" onPress={() => tap(action)}>
      {link && actionHandler.actionState.isLoading ? <ActivityIndicator /> : link}
    </Pressable>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  buttons: { width: '100%', gap: normalizeHorizontal(16), marginBottom: normalizeVertical(16) },
  column: { flexDirection: 'column' },
  row: { flexDirection: 'row' },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    justifyContent: 'center',
    marginRight: normalizeHorizontal(4),
    marginBottom: normalizeVertical(8),
    gap: normalizeHorizontal(8),
  },
});
