import { useIsFocused } from '@react-navigation/native';
import { Modal, Pressable, StyleSheet, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { ScreenType } from '@/navigation/Routes';
import type { ErrorScreenData } from './errorCatalogue';
import { RenderErrorScreen } from './RenderErrorScreen';

interface Props {
  isVisible: boolean;
  /** Called when the user presses the backdrop or the back key. */
  onClose: () => void;
  card: ErrorScreenData;
  /** Reported each time the sheet opens, under the name in its `ck`. */
  tracking?: { ck: string; [attribute: string]: unknown };
  backdropColor?: string;
}

/**
 * Shows an error card at the foot of the screen, over the view that has the error. While another
 * page covers that view, the sheet is hidden.
 */
export function ErrorCardSheet({
  isVisible,
  onClose,
  card,
  tracking,
  backdropColor = 'rgba(0, 0, 0, 0.9)',
}: Props) {
  const isInFront = useIsFocused();
  return (
    <Modal
      visible={isVisible && isInFront}
      transparent
      animationType="fade"
      statusBarTranslucent
      onRequestClose={onClose}
    >
      <Pressable
        role="button"
        aria-label="Close"
        style={[StyleSheet.absoluteFill, { backgroundColor: backdropColor }]}
        onPress={onClose}
      />
      <View style={styles.sheet}>
        <RenderErrorScreen
          screenType={ScreenType.BottomSheet}
          errorScreenData={card}
          errorScreenPageLoadTrackingObject={tracking}
        />
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    bottom: 12,
    width: '96%',
    alignSelf: 'center',
    borderRadius: 16,
    overflow: 'hidden',
    paddingVertical: 16,
    backgroundColor: tesselPalette.color_gray_50,
  },
});
