import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { tesselPalette } from '@/designsystem/tokens/colors';

interface Props {
  isReady: boolean;
  /** Called with a digit, or without one by the delete key. */
  onPress: (digit?: string) => void;
  onSubmit: () => void;
}

export function Keypad({ isReady, onPress, onSubmit }: Props) {
  const { height } = useWindowDimensions();
  const keyHeight = Math.min(Math.max(Math.round(height * 0.07), 44), 60);

  const key = (label: string, content: ReactNode, press: () => void, look?: object) => (
    <Pressable
      key={label}
      role="button"
      aria-label={label}
      style={({ pressed }) => [styles.key, { height: keyHeight }, look, pressed && styles.pressed]}
      // A touch counts as soon as it begins. People who type with two thumbs touch a key before
      // they release the last one, and React Native and browsers handle only one press at a time.
      onTouchStart={press}
      // Otherwise a browser sends a click too, which would count as a second press.
      onTouchEnd={(event) => event.preventDefault()}
      // Handles a mouse, a keyboard or a screen reader.
      onPress={({ nativeEvent }) => {
        if (!('changedTouches' in nativeEvent)) {
          press();
        }
      }}
    >
      {content}
    </Pressable>
  );
  const digit = (name: string) => key(name, <KeyText>{name}</KeyText>, () => onPress(name));

  return (
    <View style={styles.keys}>
      {['123', '456', '789'].map((row) => (
        <View key={row} style={styles.row}>
          {Array.from(row, digit)}
        </View>
      ))}
      <View style={styles.row}>
        {key('Delete', <DeleteSign />, () => onPress(), styles.plain)}
        {digit('0')}
        <Pressable
          role="button"
          disabled={!isReady}
          style={({ pressed }) => [
            styles.key,
            { height: keyHeight },
            isReady ? styles.ready : styles.off,
            pressed && styles.submitting,
          ]}
          onPress={onSubmit}
        >
          <Text allowFontScaling={false} style={[styles.submit, !isReady && styles.offText]}>
            Submit
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

const KeyText = ({ children }: { children: string }) => (
  <Text allowFontScaling={false} style={styles.digit}>
    {children}
  </Text>
);

const DeleteSign = () => (
  <Svg aria-hidden viewBox="0 0 24 24" width={26} height={26} fill="none">
    <Path
      d="M8.5 5.5H19a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H8.5L3 12zM11.5 9.5l5 5M16.5 9.5l-5 5"
      stroke={tesselPalette.color_gray_800}
      strokeWidth={1.75}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);

const navy = tesselPalette.color_secondary_900;

const styles = StyleSheet.create({
  keys: { width: '100%', maxWidth: 480, alignSelf: 'center', gap: 6 },
  row: { flexDirection: 'row', gap: 6 },
  key: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: tesselPalette.white,
  },
  plain: { backgroundColor: 'transparent' },
  pressed: { backgroundColor: tesselPalette.color_gray_300 },
  digit: { fontSize: 24, lineHeight: 32, color: tesselPalette.color_gray_800 },
  ready: { backgroundColor: navy },
  off: { backgroundColor: tesselPalette.color_gray_200 },
  submitting: { opacity: 0.7 },
  submit: { fontSize: 16, lineHeight: 24, fontWeight: '600', color: tesselPalette.white },
  offText: { color: tesselPalette.color_gray_500 },
});
