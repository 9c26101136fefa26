import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { useSingleTap } from '@/actions/useTapAction';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselDimension } from '@/designsystem/tokens/tesselDimension';
import type { CardFooterCta, RichActionCard } from '@/network/wire/CardValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import { listOf } from '@/platform/json/listOf';
import { ButtonListOrientationType } from './ButtonListOrientationType';
import { ButtonViewWithActionHandler } from './ButtonViewWithActionHandler';
import { renderCTA } from './renderCTA';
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
  const isColumn = buttonListOrientationType === ButtonListOrientationType.PORTRAIT;
  return (
    <View style={formatViewStylesForUI(style)}>
      <RichCardView {...card} style={{ alignItems, justifyContent, flex, flexDirection, width }} />
      {buttons ? (
        <View style={[styles.buttons, buttonContainerStyle, isColumn ? styles.column : styles.row]}>
          {listOf(buttons).map((button, index) => (
            <ButtonViewWithActionHandler key={index} button={button} index={index} />
          ))}
        </View>
      ) : null}
      {footerCTA ? <Footer {...footerCTA} /> : null}
    </View>
  );
}

function Footer({ value, action }: RenderableComponent<CardFooterCta>) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  return (
    <Pressable role="button" onPress={() => tap(action)}>
      {value ? renderCTA(value, actionHandler.actionState.isLoading, styles.footer) : null}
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
