import type { ComponentProps } from 'react';
import { StyleSheet, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView, type RichTextProps } from '@/designsystem/text/RichTextView';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { ShimmerProps } from '@/network/wire/style';
import type { RenderableComponent, RichTextValue } from '@/network/wire/value';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { ActionArea, TouchableWrapper } from './ActionArea';
import { ActionLoader, useActionLoader } from './ActionLoader';

export interface CardTextProps extends Pick<
  RichTextProps,
  'variant' | 'weight' | 'icon' | 'normalize'
> {
  value: RichTextValue;
  /** The value's own style takes precedence over this one. */
  style?: StyleProp<TextStyle>;
  /** Options of the placeholder, unless the value brings its own. */
  shimmerProps?: ShimmerProps;
}

/** A text of a card. Its value also describes the placeholder. */
export function CardText(props: CardTextProps) {
  return <ActiveText {...useRichText(props)} />;
}

/** The small line above a card's title. */
export function SuperTitle({ value }: { value?: RichTextValue }) {
  return value ? (
    <CardText value={value} variant={TypographyVariant.Heading5} weight={FontWeight.Bold} />
  ) : null;
}

export function useRichText({
  value,
  style,
  shimmerProps,
  ...look
}: CardTextProps): ActiveTextProps {
  const { formatTextStylesForUI } = useStyles();
  return {
    ...(value.shimmerProps ?? shimmerProps),
    ...look,
    richTextValue: value,
    style: [style, formatTextStylesForUI(value.style, look.normalize)],
    shimmerDisabled: value.shimmerDisabled,
  };
}

interface CardLineProps extends Omit<CardTextProps, 'value' | 'variant' | 'icon'> {
  line?: RenderableComponent<RichTextValue>;
  /** The style of the area that handles taps. */
  areaStyle?: StyleProp<ViewStyle>;
}

/** A text of a card. It can be tapped if it has an action. */
export function CardLine({ line, areaStyle, ...look }: CardLineProps) {
  const { value, action } = line ?? {};
  return value ? (
    <ActionArea action={action} Touchable={TouchableWrapper} style={areaStyle}>
      <CardText {...look} value={value} variant={TypographyVariant.Body1} icon={value.icon} />
    </ActionArea>
  ) : null;
}

interface CardDescriptionProps {
  description?: RenderableComponent<RichTextValue>;
  dataId?: string;
}

/** The line below a card's title. While its action runs, a loader replaces it. */
export function CardDescription({ description, dataId }: CardDescriptionProps) {
  const { value, action } = description ?? {};
  if (!value?.text) {
    return null;
  }
  return action ? (
    <TappableText value={value} action={action} dataId={dataId} />
  ) : (
    <DescriptionText value={value} />
  );
}

interface TappableTextProps {
  value: RichTextValue;
  action: Action;
  dataId?: string;
}

function TappableText({ value, action, dataId }: TappableTextProps) {
  const { isLoading, run } = useActionLoader(action, dataId);
  return isLoading ? (
    <ActionLoader />
  ) : (
    <TouchableWrapper onPress={run}>
      <DescriptionText value={value} />
    </TouchableWrapper>
  );
}

function DescriptionText({ value }: { value: RichTextValue }) {
  return (
    <CardText
      value={{ ...value, containerStyle: { marginTop: 4, ...value.containerStyle } }}
      variant={TypographyVariant.Body1}
      style={value.noOfLines === 1 && styles.elastic}
      icon={value.icon}
    />
  );
}

type ActiveTextProps = Omit<ComponentProps<typeof TesselRichTextView>, 'onAction'>;

/** A rich text whose buttons run their actions. Without buttons, it creates no action handler. */
export function ActiveText(props: ActiveTextProps) {
  return props.richTextValue?.actionButtons?.length ? (
    <TextWithButtons {...props} />
  ) : (
    <TesselRichTextView {...props} />
  );
}

function TextWithButtons(props: ActiveTextProps) {
  const tap = useTapAction();
  return <TesselRichTextView {...props} onAction={tap} />;
}

const styles = StyleSheet.create({ elastic: { flexGrow: 1, flexShrink: 1 } });
