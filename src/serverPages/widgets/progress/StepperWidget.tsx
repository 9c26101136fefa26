/*
 * Draws a list of steps as a column or, in landscape orientation, as a row. The layout is worked
 * out once for the whole widget and handed to each step, together with the widget's data as its
 * look. A step then picks its colours by whether it is completed, and draws a marker, a connecting
 * line if another step follows, and up to two texts. The view type changes the sizes and colours
 * of several of these parts, so a change to one type has to be checked in each style function.
 */
import { StyleSheet, View, type TextStyle, type ViewStyle } from 'react-native';
import { avatarStyles } from '@/designsystem/avatar/avatar';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import { OrientationType } from '@/network/wire/card';
import {
  StepperProgressStyle,
  StepperViewType,
  type StepperStepData,
  type StepperWidgetData,
} from '@/network/wire/progress';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { ActionArea } from '@/serverPages/cards/ActionArea';

/** Shows which steps of something are done. Each step has a marker with texts next to it. */
export function StepperWidget({ widgetData }: WidgetProps<StepperWidgetData>) {
  const { steps, backgroundColor, orientation, stepperViewType, stepperWidgetAction } = widgetData;
  const shown = listOf(steps);
  // The number of steps is needed because a row divides its width among them. The layout's
  // container comes after the box style in the array below, so its margins and background win.
  const layout = getStepperStepStyle(backgroundColor, orientation, stepperViewType, shown.length);
  return (
    <ActionArea action={stepperWidgetAction} style={[styles.box, layout.mainContainer]}>
      {shown.map((step, index) => (
        <StepperStep
          key={index}
          step={step}
          look={widgetData}
          layout={layout}
          showDivider={index < shown.length - 1}
        />
      ))}
    </ActionArea>
  );
}

/**
 * The part of the widget's data that a step needs for its drawing. The whole widget data is passed
 * for it, so a field that a step starts to use has to be added here.
 */
type StepLook = Pick<
  StepperWidgetData,
  | 'completedProgressColor'
  | 'incompleteProgressColor'
  | 'selectedTextColor'
  | 'unselectedTextColor'
  | 'completedIcon'
  | 'stepperViewType'
>;

interface StepProps {
  step: StepperStepData;
  look: StepLook;
  /**
   * Shared by the steps, so it can't hold anything that differs from one step to another.
   */
  layout: ReturnType<typeof getStepperStepStyle>;
  /** Whether a line leads to the next step. */
  showDivider: boolean;
}

function StepperStep({ step, look, layout, showDivider }: StepProps) {
  const { formatTextStylesForUI } = useStyles();
  const { title, subTitle } = step.imageTextData ?? {};
  // Used both for the line that leaves this step and for the background of its picture. The line
  // therefore shows the state of the step it starts from, not of the one it leads to.
  const progressColor = step.showCompleted
    ? look.completedProgressColor
    : look.incompleteProgressColor;
  // The colour comes last so that it replaces the one from the spread, and falls back to that same
  // grey if the server sends none. A style on the text itself is applied after this one and can
  // override it.
  const textStyle = {
    ...stepText,
    color:
      (step.showCompleted ? look.selectedTextColor : look.unselectedTextColor) ?? stepText.color,
  };
  // In this view type, a title without a subtitle is moved down by 5.
  const isStatus = look.stepperViewType === StepperViewType.APPLICATION_STATUS;
  return (
    <View style={[styles.step, layout.container]}>
      <View style={[styles.marker, layout.leftContainer]}>
        <Marker step={step} look={look} progressColor={progressColor} textStyle={textStyle} />
        {showDivider ? (
          <View style={connectorStyle(step, look.stepperViewType, progressColor)} />
        ) : null}
      </View>
      <View style={[styles.texts, isStatus && !subTitle && styles.loneTitle]}>
        {[title, subTitle].map((line, index) =>
          line ? (
            <TextView
              key={index}
              variant={TypographyVariant.Body2}
              style={[textStyle, line.style && formatTextStylesForUI(line.style)]}
            >
              {line.text ?? ''}
            </TextView>
          ) : null,
        )}
      </View>
    </View>
  );
}

interface MarkerProps {
  step: StepperStepData;
  look: StepLook;
  progressColor?: string;
  textStyle: TextStyle;
}

/**
 * Picks the marker in a fixed order: a picture, then a rich image, then the completed icon, and at
 * last an empty ring. A step that has both a picture and a rich image shows the picture.
 */
function Marker({ step, look, progressColor, textStyle }: MarkerProps) {
  const { formatViewStylesForUI } = useStyles();
  const { image, richImage } = step.imageTextData ?? {};
  if (image) {
    return (
      <View style={pictureBox(step, look.stepperViewType, progressColor)}>
        <ImageComponentResolve
          value={image}
          shimmerWidth={placeholder}
          shimmerHeight={placeholder}
        />
      </View>
    );
  }
  // A completed step gets the ring too if the widget has no completed icon.
  if (!richImage) {
    return step.showCompleted && look.completedIcon ? (
      <TesselImageComponent value={look.completedIcon} />
    ) : (
      <View style={styles.ring} />
    );
  }
  // An icon wins over a text. If the rich image has neither, its styled box is still drawn, but
  // empty.
  return (
    <View style={formatViewStylesForUI(richImage.containerStyle)}>
      {richImage.icon ? (
        <TesselImageComponent value={richImage.icon} />
      ) : richImage.text ? (
        <TextView
          variant={TypographyVariant.Body2}
          style={look.stepperViewType === StepperViewType.COHORT ? styles.cohort : textStyle}
        >
          {richImage.text}
        </TextView>
      ) : null}
    </View>
  );
}

/** The styles of the boxes around the whole stepper, around a step and around a step's marker. */
export function getStepperStepStyle(
  backgroundColor?: string,
  orientation?: string,
  stepperViewType?: string,
  count = 1,
): Record<'mainContainer' | 'container' | 'leftContainer', ViewStyle> {
  // Any other orientation, or none, gives a column, which needs no extra styles for the step and
  // its marker.
  const isRow = orientation === OrientationType.LANDSCAPE;
  const isStatus = stepperViewType === StepperViewType.APPLICATION_STATUS;
  // Spreading false adds nothing, so each condition adds its styles or leaves the box as it is.
  // For a row of application steps both apply: the bottom margin of 4 wins over the vertical
  // margin of 0, because React Native prefers the more specific property. In a row of four steps,
  // each gets at most 25% of the width.
  return {
    mainContainer: {
      backgroundColor,
      ...(isRow && { ...centredRow, marginVertical: 0 }),
      ...(isStatus && { marginBottom: 4, paddingBottom: 0 }),
    },
    container: isRow
      ? // Without a maximum width, a long text would squeeze the steps next to it.
        {
          ...centredRow,
          flexDirection: 'column',
          maxWidth: `${100 / count}%`,
          paddingHorizontal: 4,
        }
      : {},
    leftContainer: isRow ? { flexDirection: 'row', marginRight: 0 } : {},
  };
}

/** The style of the line from a step's marker to the next one. */
export function connectorStyle(
  { stepperProgressStyle }: StepperStepData,
  stepperViewType: string | undefined,
  color: string = tesselPalette.color_gray_300,
): ViewStyle {
  // This type has a fixed grey line, whatever the step's progress style and colour are.
  if (stepperViewType === StepperViewType.APPLICATION_STATUS) {
    return {
      width: normalizeHorizontal(2),
      height: normalizeVertical(35),
      backgroundColor: tesselPalette.color_gray_300,
    };
  }
  // The progress style alone chooses between a short horizontal line and a taller dashed one. The
  // border draws the line in both cases, which is why the colour is set on the border and not on
  // the background.
  return stepperProgressStyle === StepperProgressStyle.SOLID
    ? { width: 8, height: 1, borderWidth: 1, borderColor: color, borderRadius: 2, marginRight: 1 }
    : { height: normalizeVertical(28), borderWidth: 1, borderStyle: 'dashed', borderColor: color };
}

/** The style of the box around a picture that marks a step. */
function pictureBox(
  { containerBackgroundColor, containerBorderColor }: StepperStepData,
  stepperViewType: string | undefined,
  progressColor: string | undefined,
): ViewStyle {
  // For the other view types the picture keeps its own size, and the box adds just the progress
  // colour behind it.
  if (stepperViewType !== StepperViewType.APPLICATION_STATUS) {
    return { backgroundColor: progressColor };
  }
  // The step's own colours come after the spread so that they replace those of the avatar style.
  // Without them, the background is the progress colour and the border stays that of the avatar.
  const { SMALL } = avatarStyles.SQUARE;
  return {
    ...SMALL,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: containerBackgroundColor ?? progressColor,
    borderColor: containerBorderColor ?? SMALL.borderColor,
  };
}

/**
 * The functions above can use these because they run after the module has loaded. The constants
 * below use them during loading, so this line must stay above them.
 */
const { normalizeHorizontal, normalizeVertical } = tesselDimension;
const placeholder = normalizeHorizontal(50);

/**
 * Shared by the row's outer box and its steps. The steps override the direction, since each one
 * stacks its marker above its texts.
 */
const centredRow: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
};

/**
 * The base for the step texts and for the cohort text, so a change here also reaches the letter
 * spacing of the cohort marker.
 */
const stepText = {
  fontSize: normalizeHorizontal(14),
  lineHeight: normalizeVertical(18),
  fontWeight: '400',
  letterSpacing: 0.28,
  color: tesselPalette.color_gray_700,
} as const;

const styles = StyleSheet.create({
  box: {
    paddingHorizontal: normalizeHorizontal(24),
    paddingVertical: normalizeVertical(24),
    marginVertical: normalizeVertical(14),
    borderRadius: normalizeHorizontal(8),
  },
  step: { flexDirection: 'row', alignItems: 'flex-start', flexShrink: 1 },
  marker: { alignItems: 'center', marginRight: normalizeHorizontal(8) },
  texts: { flexShrink: 1 },
  loneTitle: { marginTop: 5 },
  ring: {
    width: normalizeHorizontal(16),
    height: normalizeHorizontal(16),
    borderRadius: normalizeHorizontal(10),
    borderWidth: 1,
    borderColor: tesselPalette.color_gray_400,
  },
  cohort: { ...stepText, fontSize: 8, lineHeight: 9, fontWeight: '600', color: '#DBE1FF' },
});
