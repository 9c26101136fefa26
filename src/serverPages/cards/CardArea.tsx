import {
  Platform,
  StyleSheet,
  TouchableOpacity,
  View,
  type TouchableOpacityProps,
} from 'react-native';
import type { PrimitiveCard } from '@/network/wire/card';
import { listOf, textOf } from '@/platform/json';
import type { AnyCard } from './cardViews';

interface Props extends Pick<TouchableOpacityProps, 'activeOpacity' | 'style' | 'children'> {
  card: PrimitiveCard;
  onPress: () => void;
}

/** Makes a whole card tappable. The buttons inside the card keep working. */
export function CardArea({ card, onPress, children, ...area }: Props) {
  // VoiceOver can't reach buttons that are inside another button. If the card has buttons, the
  // button for the whole card is therefore drawn behind them.
  const isBehind = Platform.OS === 'ios' && hasButtons(card);
  return (
    <TouchableOpacity
      {...area}
      // TouchableOpacity ignores `role`.
      accessibilityRole="button"
      accessible={isBehind ? false : undefined}
      onPress={onPress}
    >
      {isBehind ? (
        <View
          accessible
          role="button"
          aria-label={textsOf(card)}
          onAccessibilityTap={onPress}
          style={StyleSheet.absoluteFill}
        />
      ) : null}
      {children}
    </TouchableOpacity>
  );
}

/** Whether parts of the card can be pressed, apart from the card as a whole. */
function hasButtons(card: AnyCard): boolean {
  const { title, description, statusText, subStatusText, next, renderableAvatar } = card;
  return (
    [title, description, statusText, subStatusText, next, renderableAvatar].some(
      (part) => part?.action,
    ) ||
    [...listOf(card.actionButtons), ...listOf(card.buttons)].length > 0 ||
    Boolean(card.footerCTA || card.toggleButton || card.tagValue?.actionButton)
  );
}

function textsOf({ superTitle, title, description }: PrimitiveCard): string {
  return [superTitle, title?.value, description?.value]
    .map((value) => textOf(value?.text))
    .filter(Boolean)
    .join(', ');
}
