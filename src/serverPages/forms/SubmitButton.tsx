import { useIsFocused } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useLayoutEffect, type ReactNode } from 'react';
import {
  Keyboard,
  StyleSheet,
  View,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import { ButtonView } from '@/designsystem/button/ButtonView';
import { ImageComponent, type ImageView } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import {
  type ButtonsOrientaionType,
  type CheckboxFieldValue,
  type ConsentCheckboxState,
  type ConsentResponseType,
  type ConsentValue,
  type SubmitButtonData,
  type SubmitCaption,
} from '@/network/wire/form';
import type { ButtonValue } from '@/network/wire/value';
import { listOf, ownEntry } from '@/platform/json';
import { ActionTextComponent, Checkbox } from './choices/CheckboxField';
import { consentState, isTicked, tickKey } from './consent';
import { FormsContext, useFormPart, WithForm } from './FormsContext';
import {
  getAutoSubmissionAction,
  getConsentAction,
  getConsentTickAction,
  needsButton,
  shouldAutoSubmit,
} from './FormState';

export interface SubmitButtonProps {
  submitButton: SubmitButtonData;
  isDisabled?: boolean;
  isLoading?: boolean;
  /** `checkboxes` come with a press only. */
  onSubmit: (
    action: Action,
    isConsentGiven: boolean,
    checkboxes?: readonly ConsentCheckboxState[],
  ) => void;
  onClick?: (action: Action) => void;
  containerStyle?: StyleProp<ViewStyle>;
  /** Hears where the area lies. */
  onLayout?: ViewProps['onLayout'];
  CustomImageComponent?: ImageView;
}

/** The end of a form, or a button with a consent that stands by itself. */
export function SubmitButton(props: SubmitButtonProps) {
  const { value, action } = props.submitButton.button ?? {};
  return value && action ? (
    <WithForm>
      <SubmitArea {...props} value={value} action={action} />
    </WithForm>
  ) : null;
}

interface SubmitAreaProps extends SubmitButtonProps {
  value: ButtonValue;
  action: Action;
}

function SubmitArea({ value, action, containerStyle, ...props }: SubmitAreaProps) {
  const { submitButton, onSubmit, onClick, CustomImageComponent = ImageComponent } = props;
  const { consent, headerValue, footerValue, secondaryButtons, buttonOrientation } = submitButton;
  const { store } = useContext(FormsContext);
  useFreshConsent(consent);
  const ticks = useFormPart(({ consentTicks }) => consentTicks);
  const { isGiven, checkboxes } = consentState(consent, ticks);
  useAutoSubmit(props, () => onSubmit(action, isGiven));
  const isButtonNeeded = useFormPart((state) => needsButton(state, submitButton, props.isDisabled));
  const isMainShown = !submitButton.hidden || isButtonNeeded;

  function press() {
    if (submitButton.hidden) {
      // Keeps the button on screen, which shows the loader while the form is sent.
      store.dispatch(getAutoSubmissionAction('ENDED'));
    }
    onSubmit(action, isGiven, checkboxes);
    Keyboard.dismiss();
  }
  const others = listOf(secondaryButtons).filter((button) => button.value);
  const flexDirection = ownEntry(ButtonsOrientaion, buttonOrientation ?? '');
  const buttonStyle = flexDirection?.startsWith('row') && styles.shareOfRow;

  return (
    <View
      onLayout={props.onLayout}
      style={[
        styles.area,
        footerValue?.value?.imageValue && styles.endingInPicture,
        containerStyle,
      ]}
    >
      <Consent consent={consent} onClick={onClick} />
      {/* The sizes of its text are meant as they are. */}
      <Caption {...headerValue} isScaled={false} CustomImageComponent={CustomImageComponent} />
      {isMainShown || others.length > 0 ? (
        <View style={[styles.buttons, { flexDirection }]}>
          {isMainShown ? (
            <AreaButton
              value={value}
              isDisabled={props.isDisabled || !isGiven}
              isLoading={props.isLoading}
              onClick={press}
              containerStyle={buttonStyle}
              CustomImageComponent={CustomImageComponent}
            />
          ) : null}
          {others.map((button, index) => (
            <AreaButton
              key={index}
              value={button.value}
              onClick={() => button.action && onClick?.(button.action)}
              containerStyle={buttonStyle}
              CustomImageComponent={CustomImageComponent}
            />
          ))}
        </View>
      ) : null}
      <Caption {...footerValue} CustomImageComponent={CustomImageComponent} />
    </View>
  );
}

/** The main-axis direction of the buttons; a column where there is none. */
const ButtonsOrientaion: Readonly<Record<ButtonsOrientaionType, ViewStyle['flexDirection']>> = {
  ROW: 'row',
  COLUMN: 'column',
  COLUMN_REVERSE: 'column-reverse',
  ROW_REVERSE: 'row-reverse',
};

/**
 * Tells the form which consent is on screen. A layout effect is early enough: the user can't send a
 * tick that was given to another text.
 */
function useFreshConsent(consent: ConsentValue | undefined): void {
  const { store } = useContext(FormsContext);
  useLayoutEffect(() => store.dispatch(getConsentAction(consent)), [store, consent]);
}

/** An owner begins to load a moment after it was called, and a page opens a moment after the answer. */
const TURN_MS = 100;

/**
 * Has the form send itself when it is due. Once that has ended with the user still here, only the
 * button can send the form.
 */
function useAutoSubmit(
  { submitButton, isDisabled, isLoading }: SubmitButtonProps,
  submit: () => void,
): void {
  const { store } = useContext(FormsContext);
  const isFocused = useIsFocused();
  const isDue = useFormPart((state) => shouldAutoSubmit(state, submitButton, isDisabled));
  const autoSubmission = useFormPart((state) => state.autoSubmission);

  const submitOnce = useEffectEvent(() => {
    // A field may have found an error since.
    if (shouldAutoSubmit(store.getState(), submitButton, isDisabled)) {
      store.dispatch(getAutoSubmissionAction('STARTED'));
      submit();
    }
  });
  useEffect(() => {
    if (isDue && isFocused) {
      submitOnce();
    }
  }, [isDue, isFocused]);

  const isAtRest = autoSubmission === 'STARTED' && !isLoading && isFocused;
  useEffect(() => {
    if (!isAtRest) {
      return undefined;
    }
    const end = setTimeout(() => store.dispatch(getAutoSubmissionAction('ENDED')), TURN_MS);
    return () => clearTimeout(end);
  }, [isAtRest, store]);
}

interface CaptionProps extends SubmitCaption {
  isScaled?: boolean;
  CustomImageComponent: ImageView;
}

/** A text over a picture. */
function Caption({ value, isScaled, CustomImageComponent }: CaptionProps) {
  const { formatTextStylesForUI } = useStyles();
  const { titleValue, imageValue } = value ?? {};
  return (
    <>
      {titleValue?.text ? (
        <TextView
          variant={TypographyVariant.Body1}
          style={formatTextStylesForUI(titleValue.style, isScaled)}
          icon={titleValue.image}
          CustomImageComponent={CustomImageComponent}
          containerStyle={styles.centred}
        >
          {titleValue.text}
        </TextView>
      ) : null}
      {imageValue ? (
        <View style={styles.centred}>
          <CustomImageComponent value={imageValue} />
        </View>
      ) : null}
    </>
  );
}

interface AreaButtonProps {
  value?: ButtonValue;
  isDisabled?: boolean;
  isLoading?: boolean;
  onClick: () => void;
  containerStyle: StyleProp<ViewStyle>;
  CustomImageComponent: ImageView;
}

function AreaButton({ value = {}, containerStyle, ...props }: AreaButtonProps) {
  const { formatViewStylesForUI } = useStyles();
  const style = value.style && formatViewStylesForUI(value.style);
  return (
    <View style={containerStyle}>
      <ButtonView {...props} value={{ ...value, style }} />
    </View>
  );
}

interface ConsentProps {
  consent?: ConsentValue;
  onClick?: (action: Action) => void;
}

/** What the user agrees to, drawn by its kind. */
function Consent({ consent, onClick }: ConsentProps): ReactNode {
  const { consentType, text, checkboxField, checkboxFields, actionTexts } = consent ?? {};
  const boxes = (fields: ConsentValue['checkboxFields']) => (
    <View style={styles.boxes}>
      {listOf(fields).map(({ value }, index) =>
        value ? <ConsentBox key={index} box={value} index={index} onClick={onClick} /> : null,
      )}
    </View>
  );
  const views: Record<ConsentResponseType, () => ReactNode> = {
    DEFAULT: () => <TextComponent {...text} />,
    CHECKBOX: () => boxes(checkboxField && [checkboxField]),
    MULTI_CHECKBOX: () => boxes(checkboxFields),
    ACTION_TEXT: () =>
      onClick ? <ActionTextComponent actionTexts={actionTexts} onClick={onClick} /> : null,
  };
  return ownEntry(views, consentType ?? '')?.();
}

interface ConsentBoxProps {
  box: CheckboxFieldValue;
  index: number;
  onClick?: (action: Action) => void;
}

/** Shows the tick that the form keeps: the area may be taken away and put up again. */
function ConsentBox({ box, index, onClick }: ConsentBoxProps) {
  const { store } = useContext(FormsContext);
  const { formatViewStylesForUI } = useStyles();
  const isChecked = useFormPart(({ consentTicks }) => isTicked(box, consentTicks, index));
  return (
    <View style={formatViewStylesForUI(box.containerStyle)}>
      <Checkbox
        id={tickKey(box, index)}
        optionLabel={box.actionText?.value?.text}
        disabled={box.disabled}
        checked={isChecked}
        onToggle={(name) => store.dispatch(getConsentTickAction(name, !isChecked))}
        mulitpleActionText={box.multipleActionText}
        onClick={onClick}
      />
    </View>
  );
}

function TextComponent({ text, subText }: NonNullable<ConsentValue['text']>) {
  return (
    <View style={styles.texts}>
      {[text, subText].map((line, index) =>
        line ? (
          <TextView
            key={index}
            variant={TypographyVariant.Caption}
            weight={FontWeight.Regular}
            style={styles.text}
          >
            {line}
          </TextView>
        ) : null,
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { paddingVertical: 16, gap: 12 },
  endingInPicture: { paddingBottom: 0 },
  centred: { alignItems: 'center', justifyContent: 'center' },
  // Centred as a whole: their ticks stand below each other.
  boxes: { alignSelf: 'center', gap: 12 },
  buttons: { gap: 12 },
  shareOfRow: { flex: 1 },
  texts: { alignItems: 'center' },
  text: { color: tesselColors.gray[500], textAlign: 'center' },
});
