import { Pressable, StyleSheet } from 'react-native';
import { NavBackIcon } from '@/designsystem/icons/NavBackIcon';
import { goBack } from '@/navigation/navigationService';
import { isIOS } from '@/platform/system/platform';

/** Title and arrow stand a little below the middle of a header. */
export const HEADER_DROP = isIOS ? 6 : 5;

/** The arrow at the left of a header. */
export function HeaderBackButton({ onPress = goBack }: { onPress?: () => void }) {
  return (
    <Pressable role="button" aria-label="Back" style={styles.button} hitSlop={8} onPress={onPress}>
      <NavBackIcon width={24} height={24} />
    </Pressable>
  );
}

/** For the navigator: an arrow while there is something to go back to, else room for the title. */
export const backButtonIfNeeded = ({ canGoBack }: { canGoBack?: boolean }) =>
  canGoBack && <HeaderBackButton />;

const styles = StyleSheet.create({
  button: {
    paddingHorizontal: 16,
    paddingTop: HEADER_DROP,
    // Draws the title nearer, which a margin of its own would make narrower than its text.
    marginEnd: isIOS ? -20 : 0,
  },
});
