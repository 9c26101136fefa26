import { Pressable, StyleSheet } from 'react-native';

import { NavBackIcon } from '@/designsystem/icons/NavBackIcon';
import { goBack } from '@/navigation/navigationService';
import { isIOS } from '@/platform/system/platform';

/** Title and arrow stand a little below the middle of a header. */
export const HEADER_DROP = isIOS ? 6 : 5;

interface Props {
  canGoBack?: boolean;
  /** In place of going back. */
  onPress?: () => void;
}

/** The arrow at the left of a header, while there is something to go back to. */
export function HeaderBackButton({ canGoBack, onPress = goBack }: Props) {
  return (
    canGoBack && (
      <Pressable
        role="button"
        aria-label="Back"
        style={styles.button}
        hitSlop={8}
        onPress={onPress}
      >
        <NavBackIcon width={24} height={24} />
      </Pressable>
    )
  );
}

const styles = StyleSheet.create({ button: { paddingHorizontal: 16, paddingTop: HEADER_DROP } });
