import {
  StyleSheet,
  View,
  type ImageProps,
  type ImageStyle,
  type ImageURISource,
  type ViewStyle,
} from 'react-native';
import { registerStyle } from '../styles/registerStyle';

interface Props extends Pick<ImageProps, 'aria-label' | 'resizeMode' | 'role' | 'testID'> {
  /** For a bundled picture, this also has the `uri` and the size of its file. */
  source: ImageURISource;
  style: Omit<ImageStyle, 'overflow'>;
}

/**
 * In a browser, React Native's image renders twice and measures the page each time. This view
 * leaves the work to the browser, which shows nothing for a picture that can't be loaded.
 */
export function Picture({ source, resizeMode = 'cover', style, ...props }: Props) {
  const { uri = '', width, height } = source;
  return (
    <View
      {...props}
      style={[
        styles.picture,
        styles[resizeMode],
        registerStyle<ViewStyle>({ width, height, ...style }),
        { backgroundImage: `url(${JSON.stringify(uri)})` },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  picture: { backgroundPosition: 'center', backgroundRepeat: 'no-repeat' },
  cover: { backgroundSize: 'cover' },
  contain: { backgroundSize: 'contain' },
  stretch: { backgroundSize: '100% 100%' },
  center: { backgroundSize: 'auto' },
  none: { backgroundSize: 'auto' },
  repeat: { backgroundRepeat: 'repeat' },
});
