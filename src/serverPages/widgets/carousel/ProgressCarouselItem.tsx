/*
 * Draws one carousel page as a card with texts, a gauge, buttons and a bottom row, leaving out the
 * parts that the item lacks. The texts and the gauge are grouped under one spoken label, while the
 * buttons stand apart from them. An action from the buttons either moves the carousel on through
 * the callback of the parent or goes to the shared action handler, whose loading state comes back
 * to the buttons.
 */
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { PageFocusContext } from '@/designsystem/pager/pageFocus';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView, type RichTextProps } from '@/designsystem/text/RichTextView';
import { TesselTextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { RichTextValue, TagValue } from '@/network/wire/value';
import { textOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap, useTapAction } from '@/serverPages/actions/useTapAction';
import { SubmitButton } from '@/serverPages/forms/SubmitButton';
import { AnimatedProgressBarWidget } from '../progress/AnimatedProgressBarWidget';
import { TappablePicture } from '../TappablePicture';
import type { ParallaxItemProps } from './ParallaxCarousel';

/** A page with a gauge and buttons. */
export function ProgressCarouselItem({ item, place, onNextPress }: ParallaxItemProps) {
  const { title, description, progress, submitButton, tagValue, subText } = item.value ?? {};
  const submission = useActionHandler();
  // This wraps the same handler whose `actionState` is read below, so the loading state of the
  // buttons belongs to the action that was submitted here.
  const submit = useSingleTap(submission);
  const tap = useTapAction();
  // The comparison with `false` matters: without a focus context the result is `undefined`, which
  // counts as not behind, so the buttons stay usable outside a pager.
  const isBehind = use(PageFocusContext)?.isInFront === false;
  // Texts that are missing or empty become `[]` and vanish, so no stray commas are left. With the
  // title "Goal", no description and the gauge title "Half", the label is "Goal, Half".
  const label = [title, description, progress?.title, progress?.description]
    .flatMap((text) => textOf(text?.text) || [])
    .join(', ');

  // The buttons are siblings of the labelled area, not children, so that they keep their own role
  // and can be made inert separately. In the bottom row, the empty view stands in for a missing
  // tag: with `space-between`, a lone text would otherwise move to the left edge.
  return (
    <View style={styles.card}>
      <TappablePicture title={label} place={place}>
        <Line value={title} variant={TypographyVariant.Subtitle1} weight={FontWeight.Bold} />
        <Line value={description} variant={TypographyVariant.Caption} weight={FontWeight.Medium} />
        {progress ? (
          <View style={styles.gauge}>
            <AnimatedProgressBarWidget widgetData={progress} isCarousel />
          </View>
        ) : null}
      </TappablePicture>
      {submitButton ? (
        // A keyboard must not reach the buttons while another page is in front.
        <View {...{ inert: isBehind }}>
          <SubmitButton
            submitButton={submitButton}
            isDisabled={submitButton.button?.value?.disabled}
            isLoading={submission.actionState.isLoading}
            onSubmit={(action) => (isNext(action) ? onNextPress() : submit(action))}
            onClick={(action) => tap(action)}
            CustomImageComponent={TesselImageComponent}
          />
        </View>
      ) : null}
      {tagValue || subText ? (
        <View style={styles.bottom}>
          {tagValue ? <Tag {...tagValue} /> : <View />}
          <TesselRichTextView
            richTextValue={subText}
            variant={TypographyVariant.Body1}
            weight={FontWeight.Regular}
            numberOfLines={2}
            style={styles.shrinking}
          />
        </View>
      ) : null}
    </View>
  );
}

/** The carousel runs this action itself. */
const isNext = ({ type }: Action) => type === 'CLIENT_CAROUSEL_NEXT_ITEM';

/**
 * The look is spread first, so the single line and the shrinking style set here win over anything
 * passed in it.
 */
function Line({ value, ...look }: { value?: RichTextValue } & RichTextProps) {
  return (
    <View style={styles.line}>
      <TesselRichTextView
        {...look}
        richTextValue={value}
        numberOfLines={1}
        style={styles.shrinking}
      />
    </View>
  );
}

/**
 * The server's styles come after the local ones in each list and therefore override them. The
 * outer view may shrink, so a long tag gives way to the text beside it.
 */
function Tag({ containerStyle, style, image, text, textStyle }: TagValue) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  // With empty words the text element is left out, and the tag consists of its image alone.
  const words = textOf(text);
  return (
    <View style={[styles.shrinking, formatViewStylesForUI(containerStyle)]}>
      <View style={[styles.tag, formatViewStylesForUI(style)]}>
        <TesselImageComponent value={image} />
        {words ? (
          <TesselTextView
            variant={TypographyVariant.Subtitle2}
            weight={FontWeight.Medium}
            numberOfLines={2}
            style={[styles.tagText, formatTextStylesForUI(textStyle)]}
          >
            {words}
          </TesselTextView>
        ) : null}
      </View>
    </View>
  );
}

/**
 * Views and texts don't shrink by default in React Native, so `shrinking` is what makes a long
 * text in a row wrap or get cut instead of running over the edge. `line` is a row for the same
 * reason: shrinking then acts on the width.
 */
const styles = StyleSheet.create({
  card: {
    margin: 8,
    padding: 16,
    borderRadius: 16,
    backgroundColor: tesselPalette.white,
    boxShadow: '0 2px 8px rgba(16, 24, 40, 0.12)',
  },
  line: { flexDirection: 'row', justifyContent: 'center' },
  gauge: { marginVertical: 8 },
  bottom: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    gap: 8,
  },
  shrinking: { flexShrink: 1 },
  tag: { flexDirection: 'row', alignItems: 'center' },
  tagText: { flexShrink: 1, fontSize: 12, lineHeight: 16, textAlign: 'center' },
});
