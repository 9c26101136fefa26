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
import { FormsContext, useFormPart, WithFormStore } from './FormsContext';
import {
  getAutoSubmissionAction,
  getConsentAction,
  getConsentTickAction,
  mustShowButton,
  shouldAutoSubmit,
} from './FormState';

export interface SubmitButtonProps {
  submitButton: SubmitButtonData;
  isDisabled?: boolean;
  isLoading?: boolean;
  /** `checkboxes` is `undefined` when the form sends itself. */
  onSubmit: (
    action: Action,
    isConsentGiven: boolean,
    checkboxes?: readonly ConsentCheckboxState[],
  ) => void;
  onClick?: (action: Action) => void;
  containerStyle?: StyleProp<ViewStyle>;
  onLayout?: ViewProps['onLayout'];
  CustomImageComponent?: ImageView;
}

/** A consent, texts and buttons, at the end of a form or without a form. */
export function SubmitButton(props: SubmitButtonProps) {
  const { value, action } = props.submitButton.button ?? {};
  return value && action ? (
    <WithFormStore>
      <SubmitArea {...props} value={value} action={action} />
    </WithFormStore>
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
  useConsentInForm(consent);
  const ticks = useFormPart(({ consentTicks }) => consentTicks);
  const { isGiven, checkboxes } = consentState(consent, ticks);
  useAutoSubmit(props, () => onSubmit(action, isGiven));
  const isButtonNeeded = useFormPart((state) =>
    mustShowButton(state, submitButton, props.isDisabled),
  );
  const isMainShown = !submitButton.hidden || isButtonNeeded;

  function press() {
    if (submitButton.hidden) {
      // Keeps the hidden button on screen, so that it can show the loader while the form is sent.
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
      {/* The server's text sizes are used unscaled here. */}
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

/** The direction in which the buttons are laid out. Without one, they form a column. */
const ButtonsOrientaion: Readonly<Record<ButtonsOrientaionType, ViewStyle['flexDirection']>> = {
  ROW: 'row',
  COLUMN: 'column',
  COLUMN_REVERSE: 'column-reverse',
  ROW_REVERSE: 'row-reverse',
};

/**
 * Tells the form which consent is on screen. This is a layout effect so that the user can't send a
 * tick that was meant for another text.
 */
function useConsentInForm(consent: ConsentValue | undefined): void {
  const { store } = useContext(FormsContext);
  useLayoutEffect(() => store.dispatch(getConsentAction(consent)), [store, consent]);
}

/**
 * How long the form must be idle before its automatic submission counts as ended, in milliseconds.
 * The host shows that it is loading a moment after it was called, and a page opens a moment after
 * the answer.
 */
const IDLE_TIME = 100;

/**
 * Sends the form by itself as soon as `shouldAutoSubmit` allows it. If the user is still on the
 * screen after that, only the button can send the form again.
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
    // A field may have reported an error since the last drawing.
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

  const isIdle = autoSubmission === 'STARTED' && !isLoading && isFocused;
  useEffect(() => {
    if (!isIdle) {
      return undefined;
    }
    const end = setTimeout(() => store.dispatch(getAutoSubmissionAction('ENDED')), IDLE_TIME);
    return () => clearTimeout(end);
  }, [isIdle, store]);
}

interface CaptionProps extends SubmitCaption {
  isScaled?: boolean;
  CustomImageComponent: ImageView;
}

/** A text above a picture. */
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

/** The texts or checkboxes by which the user agrees to something. */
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

/** The form keeps the tick, because the submit area may be removed and shown again. */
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
  // The boxes are centred as a group, so that their ticks line up.
  boxes: { alignSelf: 'center', gap: 12 },
  buttons: { gap: 12 },
  shareOfRow: { flex: 1 },
  texts: { alignItems: 'center' },
  text: { color: tesselColors.gray[500], textAlign: 'center' },
});
