/*
 * Draws a rich card in an outer box, with choice buttons and a footer link stacked below it. The
 * buttons, the link and most of the style are held back from what the rich card receives, because
 * the outer box handles them. Each choice button brings its own action handling, while the footer
 * keeps one handler that both runs the tap and tells when to show a spinner. The button list, the
 * footer and the link drawing are exported as well and need nothing from the card around them.
 */
import type { ReactElement } from 'react';
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import {
  ButtonListOrientationType,
  type CardFooterCta,
  type RichActionCard,
} from '@/network/wire/card';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { ButtonViewWithActionHandler } from './CardButtons';
import { RichCardView } from './RichCardView';

interface Props extends RichActionCard {
  /** Overrides the style of the box that holds the buttons. */
  buttonContainerStyle?: StyleProp<ViewStyle>;
}

/** A rich card with a choice of buttons below it, and a small link below the buttons. */
export function RichActionCardView({
  style,
  buttons,
  buttonListOrientationType,
  buttonContainerStyle,
  footerCTA,
  ...card
}: Props) {
  const { formatViewStylesForUI } = useStyles();
  // The outer box gets the whole style, so a padding or background in it surrounds the card, the
  // buttons and the link together. The inner card gets just these five layout fields; with the
  // whole style it would apply the same padding a second time. If `style` is missing, all five are
  // undefined.
  const { alignItems, justifyContent, flex, flexDirection, width } = style ?? {};
  return (
    <View style={formatViewStylesForUI(style)}>
      <RichCardView {...card} style={{ alignItems, justifyContent, flex, flexDirection, width }} />
      <ChoiceButtons
        buttons={buttons}
        orientation={buttonListOrientationType}
        style={buttonContainerStyle}
      />
      {footerCTA ? <CardFooter {...footerCTA} /> : null}
    </View>
  );
}

interface ChoiceButtonsProps {
  buttons?: readonly RenderableComponent<ButtonValue>[];
  /** A `ButtonListOrientationType`. The buttons are in a row unless this is "PORTRAIT". */
  orientation?: string;
  style?: StyleProp<ViewStyle>;
}

/** The buttons below a card. An empty list still takes up the space of its margin. */
export function ChoiceButtons({ buttons, orientation, style }: ChoiceButtonsProps) {
  // The direction comes last in the list of styles below, so `style` can change the gap or the
  // margin but cannot turn a row into a column.
  const isColumn = orientation === ButtonListOrientationType.PORTRAIT;
  return buttons ? (
    <View style={[styles.choices, style, isColumn ? styles.column : styles.row]}>
      {listOf(buttons).map((button, index) => (
        <ButtonViewWithActionHandler key={index} button={button} />
      ))}
    </View>
  ) : null;
}

interface CardFooterProps extends RenderableComponent<CardFooterCta> {
  style?: StyleProp<ViewStyle>;
}

export function CardFooter({ value, action, style }: CardFooterProps) {
  // The handler that runs the tapped action is also the one whose loading state is read below.
  // They have to stay the same object for the spinner to follow this link's action.
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  return (
    <Pressable role="button" onPress={() => tap(action)}>
      {value ? renderCTA(value, actionHandler.actionState.isLoading, [styles.footer, style]) : null}
    </Pressable>
  );
}

/** Draws a small link, or a spinner while its action runs. */
export function renderCTA(
  { image, title }: CardFooterCta,
  isLoading: boolean,
  containerStyle?: StyleProp<ViewStyle>,
): ReactElement {
  // The spinner replaces the whole link and does not get `containerStyle`, so the margins of the
  // link are gone while it shows.
  return isLoading ? (
    <ActivityIndicator />
  ) : (
    <View style={containerStyle}>
      {image ? <TesselImageComponent value={image} /> : null}
      {title ? (
        <View style={styles.shrinking}>
          <TesselRichTextView
            richTextValue={title}
            variant={TypographyVariant.Body1}
            weight={FontWeight.Regular}
          />
        </View>
      ) : null}
    </View>
  );
}

/**
 * This has to stand above `styles`, which calls both functions as soon as the module loads.
 */
const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  choices: { width: '100%', gap: normalizeHorizontal(16), marginBottom: normalizeVertical(16) },
  column: { flexDirection: 'column' },
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  shrinking: { flexShrink: 1 },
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
