import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Picture } from '@/designsystem/image/Picture';

interface Props extends PropsWithChildren {
  /** Address of the picture behind the content. */
  picture?: string;
  style: StyleProp<ViewStyle>;
}

/** The box of a card, with a picture behind its content. */
export function CardBox({ picture, style, children }: Props) {
  return (
    <View style={style}>
      {picture ? <Picture source={{ uri: picture }} style={StyleSheet.absoluteFill} /> : null}
      {children}
    </View>
  );
}
