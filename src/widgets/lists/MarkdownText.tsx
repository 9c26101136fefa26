import { useEffect, useState, type ReactNode } from 'react';
import { Image, Pressable, Text, View, type TextStyle } from 'react-native';
import { Renderer, useMarkdown, type MarkedStyles } from 'react-native-marked';
import { Picture } from '@/designsystem/image/Picture';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { nativeModule } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';

/** Draws Markdown in the faces of the app. HTML in it stays text. */
export function MarkdownText({ text }: { text: string }) {
  const [renderer] = useState(() => new AppRenderer({ selectable: false }));
  return <View>{useMarkdown(text, { renderer, styles: markdownStyles })}</View>;
}

/** Where the library's own views would open links by themselves, or measure pictures for ever. */
class AppRenderer extends Renderer {
  override link(children: string | ReactNode[], href: string, style?: TextStyle): ReactNode {
    return (
      <Text
        key={this.getKey()}
        role="link"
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

/** Browsers let the keyboard reach a text only if told so, and don't take Enter for a press. */
function inBrowser(href: string): object {
  return {
    tabIndex: 0,
    onKeyDown: ({ key }: { key?: string }) => key === 'Enter' && openLink(href),
  };
}

/** As wide as the text, in its own shape. */
function MarkdownPicture({ uri, alt }: { uri: string; alt?: string }) {
  const [aspectRatio, setAspectRatio] = useState<number>();
  useEffect(() => {
    let isGone = false;
    const take = (width: number, height: number) => {
      if (!isGone && height > 0) {
        setAspectRatio(width / height);
      }
    };
    // One that can't be loaded leaves no gap.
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
