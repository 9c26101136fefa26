import { StyleSheet, Text } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { tesselTypoGraphy } from '@/designsystem/tokens/tesselTypoGraphy';

interface Props {
  focused: boolean;
  /** Name of the tab. */
  children: string;
}

export function TabLabel({ focused, children }: Props) {
  return (
    <Text allowFontScaling={false} style={[styles.label, focused && styles.focused]}>
      {children.charAt(0).toUpperCase() + children.slice(1)}
    </Text>
  );
}

const styles = StyleSheet.create({
  label: {
    ...tesselTypoGraphy.caption.bold,
    fontSize: 10,
    lineHeight: 12,
    marginTop: 8,
    color: tesselPalette.color_gray_500,
  },
  focused: { color: tesselPalette.color_gray_800 },
});
