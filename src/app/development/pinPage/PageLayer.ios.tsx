import { StyleSheet, View } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import type { PageLayerProps } from './PageLayer';

/**
 * iOS ignores a `Modal` while another one, or a sheet of the system, is open or still closing. The
 * user would then wait for a page that never appears. This layer is shown on top of those as well.
 */
export const PageLayer = ({ label, onLeave, children }: PageLayerProps) => (
  <FullWindowOverlay>
    <View aria-label={label} style={styles.page} onAccessibilityEscape={onLeave}>
      {children}
    </View>
  </FullWindowOverlay>
);

const styles = StyleSheet.create({ page: { flex: 1 } });
