import { Pressable, StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';
import { useTapAction } from '@/actions/useTapAction';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { drawableStyle } from '@/designsystem/styles/drawableStyle';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { HeaderValue } from '@/network/wire/HeaderValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import { HeaderChevron } from './HeaderChevron';
import { HeaderSubtitle } from './HeaderSubtitle';
import { HeaderTitle } from './HeaderTitle';
import { TagView } from './TagView';

interface Props {
  value: HeaderValue;
  /** Laid over the server's own style, like `subTextStyle`. */
  titleStyle?: StyleProp<TextStyle>;
  subTextStyle?: StyleProp<TextStyle>;
  /** Whether the chevron points up, as it does over a body that is shown. */
  isCollapsed?: boolean;
  /** A press on a collapsible header. */
  onPress?: () => void;
}

/** The title of a page or widget, with what may stand under and beside it. */
export function Header({ value, titleStyle, subTextStyle, isCollapsed, onPress }: Props) {
  const { titleValue, subTitleValue, tagValue, collapsible, actionButton } = value;
  const title = titleValue ? (
    <HeaderTitle value={titleValue} style={titleStyle} isBesideTag={Boolean(tagValue)} />
  ) : null;
  const row = [styles.row, drawableStyle(value.style)];
  const content = (
    <>
      <View style={tagValue ? styles.wideTexts : styles.texts}>
        {tagValue ? (
          <View style={styles.titleAndTag}>
            {title}
            <TagView {...tagValue} />
          </View>
        ) : (
          title
        )}
        {subTitleValue ? <HeaderSubtitle value={subTitleValue} style={subTextStyle} /> : null}
      </View>
      {collapsible ? <HeaderChevron isUp={isCollapsed === true} /> : null}
      {actionButton ? <HeaderButton {...actionButton} /> : null}
    </>
  );
  // A disabled press area would keep the presses from the one around the header.
  return collapsible ? (
    <Pressable role="button" aria-expanded={isCollapsed} onPress={() => onPress?.()} style={row}>
      {content}
    </Pressable>
  ) : (
    <View style={row}>{content}</View>
  );
}

function HeaderButton({ value, action }: RenderableComponent<ButtonValue>) {
  const tap = useTapAction();
  return (
    // Also a disabled button keeps its presses from the header.
    <View onStartShouldSetResponder={() => true}>
      <TesselButton value={value} onClick={() => tap(action)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  texts: { flexShrink: 1 },
  wideTexts: { flex: 1 },
  titleAndTag: { flexDirection: 'row', alignItems: 'center' },
});
