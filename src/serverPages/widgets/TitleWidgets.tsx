/*
 * Draws page titles, either as one header or as a series of rich texts. Both widgets wrap their
 * content in the same kind of area, which turns into a button only if the server sent an action.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { PageTitleData, RichTextTitleData, WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { ActiveText } from '@/serverPages/cards/CardText';
import { Header } from './Header';

export function PageTitleWidget({ widgetData }: WidgetProps<PageTitleData>) {
  const { value, action } = widgetData.pageTitle ?? {};
  return value ? (
    <TapArea action={action}>
      <Header value={value} />
    </TapArea>
  ) : null;
}

export function RichTextTitleWidget({ widgetData }: WidgetProps<RichTextTitleData>) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  // Anything but `PORTRAIT` becomes a row that wraps. The server's container style comes last in
  // the list, so it overrides these defaults.
  const { renderableComponents, orientation, containerStyle } = widgetData;
  return (
    <View
      style={[
        orientation === 'PORTRAIT' ? styles.column : styles.row,
        formatViewStylesForUI(containerStyle),
      ]}
    >
      {listOf(renderableComponents).map(({ value, action }, index) => (
        <TapArea key={index} action={action}>
          <ActiveText
            richTextValue={value}
            variant={TypographyVariant.Body1}
            weight={FontWeight.Regular}
            style={formatTextStylesForUI(value?.style)}
            icon={value?.icon}
          />
        </TapArea>
      ))}
    </View>
  );
}

/** Can only be pressed if it has an action. Otherwise the presses go to the area around it. */
function TapArea({ action, children }: PropsWithChildren<{ action?: Action | null }>) {
  // The choice is made outside the component that calls the hook, so a text without an action sets
  // up no handler, and the hook itself never runs conditionally.
  return action ? <ActiveArea action={action}>{children}</ActiveArea> : children;
}

/**
 * Each area has a handler of its own, so the texts of one title don't share any tap state through
 * this component.
 */
function ActiveArea({ action, children }: PropsWithChildren<{ action: Action }>) {
  const tap = useTapAction();
  return (
    <Pressable role="button" onPress={() => tap(action)}>
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  column: { flexDirection: 'column', flexWrap: 'nowrap' },
  row: { flexDirection: 'row', flexWrap: 'wrap' },
});
