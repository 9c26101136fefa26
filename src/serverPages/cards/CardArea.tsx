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

/** What makes a whole card tappable, while its own buttons go on working. */
export function CardArea({ card, onPress, children, ...area }: Props) {
  // VoiceOver finds nothing inside a button, so the card's own one lies behind its content there.
  const isBehind = Platform.OS === 'ios' && hasButtons(card);
  return (
    <TouchableOpacity
      {...area}
      // The toolkit drops a `role` here.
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

/** Whether there is more to press on a card than the card itself. */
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
