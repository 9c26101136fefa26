import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, type PropsWithChildren } from 'react';
import {
  Modal,
  Pressable,
  StyleSheet,
  View,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native';

interface LayerProps extends PropsWithChildren, Pick<ViewProps, 'onLayout'> {
  /** Also called when the user presses the phone's back button or leaves the screen. */
  onBackgroundPress: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  /** Distances from the edges of the window. */
  position?: { top?: number; right?: number; left?: number };
}

interface Props extends LayerProps {
  isVisible: boolean;
}

/** A transparent layer over the whole app, which shows its children at a position in the window. */
export function OverflowView({ isVisible, ...layer }: Props) {
  // In a browser, a hidden `Modal` still adds an element to the page, which would be one per menu.
  return isVisible ? (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="none"
      supportedOrientations={['portrait']}
      onRequestClose={layer.onBackgroundPress}
    >
      <Layer {...layer} />
    </Modal>
  ) : null;
}

function Layer({ onBackgroundPress, containerStyle, position, onLayout, children }: LayerProps) {
  // Undefined if the view is drawn outside a navigator.
  const navigation = use(NavigationContext);
  const onBlur = useEffectEvent(onBackgroundPress);
  useEffect(() => navigation?.addListener('blur', () => onBlur()), [navigation]);

  return (
    <>
      <Pressable
        role="button"
        aria-label="Close"
        style={StyleSheet.absoluteFill}
        onPress={onBackgroundPress}
      />
      <View style={[styles.container, containerStyle, position]} onLayout={onLayout}>
        {children}
      </View>
    </>
  );
}

const styles = StyleSheet.create({ container: { position: 'absolute' } });
