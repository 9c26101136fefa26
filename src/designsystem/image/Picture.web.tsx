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
  /** Pictures of the app have an address as well, and the size of their file. */
  source: ImageURISource;
  style: Omit<ImageStyle, 'overflow'>;
}

/**
 * The toolkit's image draws itself twice in a browser, and measures the page each time. This one
 * leaves the work to the browser, which shows nothing for a picture that fails.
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
