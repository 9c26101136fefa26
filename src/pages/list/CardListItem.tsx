import type { PropsWithChildren } from 'react';
import { TouchableOpacity, View, type ViewStyle } from 'react-native';
import type { CardTap } from './cardListRules';

interface Props extends PropsWithChildren {
  tap: CardTap;
  onPress: () => void;
  style?: ViewStyle;
}

export function CardListItem({ tap, onPress, style, children }: Props) {
  return tap === 'none' ? (
    <View style={style}>{children}</View>
  ) : (
    <TouchableOpacity
      role="button"
      activeOpacity={tap === 'dimming' ? 0.2 : 1}
      onPress={onPress}
      style={style}
    >
      {children}
    </TouchableOpacity>
  );
}
