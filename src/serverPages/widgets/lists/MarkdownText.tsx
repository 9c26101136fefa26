import { useEffect, useState, type ReactNode } from 'react';
import {
  Image,
  Pressable,
  StyleSheet,
  Text,
  View,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { Renderer, useMarkdown, type MarkedStyles } from 'react-native-marked';
import { Picture } from '@/designsystem/image/Picture';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';

/** Draws Markdown in the fonts of the app. HTML in it is shown as text. */
export function MarkdownText({ text }: { text: string }) {
  const [renderer] = useState(() => new AppRenderer());
  return <View>{useMarkdown(text, { renderer, styles: markdownStyles })}</View>;
}

/**
 * Replaces the library's own views. These would open links by themselves, measure pictures without
 * end, and grow with the phone's font size.
 */
class AppRenderer extends Renderer {
  constructor() {
    super();
    // The library draws all its texts with this method, which is missing in its types.
    this['getTextNode'] = (children: ReactNode, style?: TextStyle) => (
      <Text key={this.getKey()} allowFontScaling={false} selectable={false} style={style}>
        {children}
      </Text>
    );
  }

  override list(
    isOrdered: boolean,
    items: ReactNode[],
    _?: ViewStyle,
    style?: TextStyle,
    first = 1,
  ): ReactNode {
    const markers = items.map((_item, index) => (isOrdered ? `${first + index}.` : '•'));
    // All markers get the width of the longest one with a space after it.
    const longest = Math.max(...markers.map((marker) => marker.length)) + 1;
    const width = longest * 0.6 * (style?.fontSize ?? body1.medium.fontSize);
    return (
      <View key={this.getKey()}>
        {items.map((item, index) => (
          <View key={index} style={styles.item}>
            <Text allowFontScaling={false} style={[style, styles.marker, { width }]}>
              {markers[index]}{' '}
            </Text>
            {item}
          </View>
        ))}
      </View>
    );
  }

  override link(children: string | ReactNode[], href: string, style?: TextStyle): ReactNode {
    return (
      <Text
        key={this.getKey()}
        role="link"
        allowFontScaling={false}
        style={style}
        onPress={() => openLink(href)}
        {...inBrowser(href)}
      >
        {children}
      </Text>
    );
  }

  override image(uri: string, alt?: string): ReactNode {
    return <MarkdownPicture key={this.getKey()} uri={uri} alt={alt} />;
  }

  override linkImage(href: string, uri: string, alt?: string): ReactNode {
    return (
      <Pressable key={this.getKey()} role="link" aria-label={alt} onPress={() => openLink(href)}>
        <MarkdownPicture uri={uri} />
      </Pressable>
    );
  }
}

function openLink(url: string): void {
  unawaited(() => nativeModule('SystemLauncher').openUrl(url));
}

/**
 * In a browser, a text needs a `tabIndex` for the keyboard to reach it, and Enter doesn't press it.
 */
function inBrowser(href: string): object {
  return {
    tabIndex: 0,
    onKeyDown: ({ key }: { key?: string }) => key === 'Enter' && openLink(href),
  };
}

/** A picture that is as wide as the text and keeps its aspect ratio. */
function MarkdownPicture({ uri, alt }: { uri: string; alt?: string }) {
  const [aspectRatio, setAspectRatio] = useState<number>();
  useEffect(() => {
    let isGone = false;
    const take = (width: number, height: number) => {
      if (!isGone && height > 0) {
        setAspectRatio(width / height);
      }
    };
    // A picture that can't be loaded takes up no space.
    Image.getSize(uri, take, () => undefined);
    return () => {
      isGone = true;
    };
  }, [uri]);
  return aspectRatio ? (
    <Picture source={{ uri }} alt={alt} style={{ width: '100%', aspectRatio }} />
  ) : null;
}

const { heading5, heading6, body1, body2 } = tesselTypoGraphy;
const color = tesselPalette.color_gray_800;
const text: TextStyle = { ...body1.medium, color };
const bold: TextStyle = { ...body1.bold, color };
const heading: TextStyle = { color, borderBottomWidth: 0 };

const markdownStyles: MarkedStyles = {
  text,
  strong: bold,
  em: text,
  strikethrough: text,
  link: { ...text, fontStyle: 'normal', color: tesselPalette.color_secondary_500 },
  li: text,
  codespan: text,
  codeText: text,
  h1: { ...heading, ...heading5.bold },
  h2: { ...heading, ...heading6.bold },
  h3: { ...heading, ...body1.bold },
  h4: { ...heading, ...body1.bold },
  h5: { ...heading, ...body2.bold },
  h6: { ...heading, ...body2.bold },
};

const styles = StyleSheet.create({
  item: { flexDirection: 'row' },
  marker: { flexShrink: 0, textAlign: 'right' },
});
