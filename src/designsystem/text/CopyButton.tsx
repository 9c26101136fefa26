import { Pressable, StyleSheet } from 'react-native';
import { copyToClipboard } from '@/platform/system/copyToClipboard';
import { CopyIcon } from '../icons/CopyIcon';

/** Stands after a text and copies it, or what it is short for. */
export function CopyButton({ text }: { text: string }) {
  return (
    <Pressable
      role="button"
      aria-label={`Copy ${text}`}
      hitSlop={12}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      onPress={() => copyToClipboard(text, true)}
    >
      <CopyIcon width={20} height={20} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { marginLeft: 12 },
  pressed: { opacity: 0.5 },
});
