/*
 * Shows the auto-load card and sends its actions through the form around it. The widget holds the
 * state of the switch and hands it to the view, which can also be used directly by a parent that
 * holds this state and knows the amount being added. While the switch is off, only the info
 * section shows; the amounts, dates and buttons appear once it's on. Button actions travel up
 * through `run` callbacks to one `submit`, and those for modifying and submitting are adapted by
 * the add-money rules on the way.
 */
import { useState } from 'react';
import { Platform, StyleSheet, Switch, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselColors, tesselPalette } from '@/designsystem/tokens/colors';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { AutoLoadSummaryData } from '@/network/wire/upiLite';
import type { ButtonValue, RichTextValue } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { useSubmission } from '@/serverPages/forms/formHost';
import { SubmitButton } from '@/serverPages/forms/SubmitButton';
import { TagView } from '@/serverPages/widgets/TagView';
import { reportAmountPress } from '../autoLoad/autoLoad';
import { autoLoadAction, modifyAction, isInitiallyOn } from './addMoneyRules';

/** The settings of auto-load, with the buttons that change them. */
export function AutoLoadSummaryWidget({ widgetData }: WidgetProps<AutoLoadSummaryData>) {
  // The activated section has no switch. Without the second condition, the sections below it could
  // stay hidden with no way for the user to show them.
  const isOn = isInitiallyOn(widgetData) || Boolean(widgetData.infoSection?.activated);
  // The choice is stored together with the data for which it was made. If the user turns the
  // switch off for answer A, A stays off; when answer B arrives, the stored object no longer
  // matches and B's own `isOn` applies in that same render, without an effect. The comparison is
  // by identity, so a new object with equal content also resets the switch.
  const [held, setHeld] = useState({ widgetData, isOn });
  // A new answer of the server replaces what the user has chosen with the switch before.
  const isAutoLoadEnabled = held.widgetData === widgetData ? held.isOn : isOn;
  // No `amount` is passed here, so the amounts stay modifiable and `modifyAction` gets undefined.
  return (
    <AutoLoadSummaryView
      summary={widgetData}
      isAutoLoadEnabled={isAutoLoadEnabled}
      setAutoLoadEnabled={(isOnNow) => setHeld({ widgetData, isOn: isOnNow })}
    />
  );
}

interface SwitchProps {
  isAutoLoadEnabled: boolean;
  setAutoLoadEnabled: (isEnabled: boolean) => void;
}

interface ViewProps extends SwitchProps {
  summary: AutoLoadSummaryData;
  /**
   * The amount that is being added, in the format in which it is sent. Undefined if the card is not
   * part of a page for adding money.
   */
  amount?: string;
}

/**
 * `toggle` collects the two switch properties, which go on to the info section unchanged.
 */
export function AutoLoadSummaryView({ summary, amount, ...toggle }: ViewProps) {
  const { infoSection, modifySection, detailSection, submitButton } = summary;
  const { submit, isLoading } = useSubmission();
  // Buttons may come without an action. A press on one of them then submits nothing.
  const run = (action?: Action) => action && submit(action);
  // An undefined amount means that there's nothing to wait for. Otherwise the amount must be above
  // zero: '250' allows changes, while '' and '0' both become 0 and don't. A text that isn't a
  // number becomes NaN, which also fails the comparison.
  const isModifiable = amount === undefined || Number(amount) > 0;

  // Three kinds of action leave from here. The submit button's action is combined with the whole
  // summary, the modify button's with the amount, and the others go out as they came. Only the
  // submit button shows that a submission is running.
  return (
    <View style={styles.card}>
      <InfoSection infoSection={infoSection} run={run} {...toggle} />
      <View style={styles.divider} />
      {toggle.isAutoLoadEnabled ? (
        <View style={styles.sections}>
          {modifySection ? (
            <ModifySection
              modifySection={modifySection}
              isModifiable={isModifiable}
              run={(action) => run(action && modifyAction(action, amount))}
            />
          ) : null}
          {detailSection ? <DetailSection detailSection={detailSection} run={run} /> : null}
          {submitButton ? (
            <SubmitButton
              submitButton={submitButton}
              isLoading={isLoading}
              onSubmit={(action) => submit(autoLoadAction(action, summary))}
              onClick={run}
              containerStyle={styles.submitArea}
            />
          ) : null}
        </View>
      ) : null}
    </View>
  );
}

type Run = (action?: Action) => void;
/**
 * Makes one optional section of the summary required. `Section<'modifySection'>` has a
 * `modifySection` that can't be undefined, so the components below needn't check for it, but their
 * callers must.
 */
type Section<Name extends keyof AutoLoadSummaryData> = Required<Pick<AutoLoadSummaryData, Name>>;

function InfoSection({
  infoSection,
  run,
  ...toggle
}: Pick<AutoLoadSummaryData, 'infoSection'> & SwitchProps & { run: Run }) {
  const { notActivated, activated } = infoSection ?? {};
  // If the data has both parts, this one wins and the switch is shown. With neither, the section
  // is empty but the divider below it remains.
  if (notActivated) {
    return <NotActivatedSection notActivated={notActivated} {...toggle} />;
  }
  return activated ? <ActivatedSection activated={activated} run={run} /> : null;
}

type Info = NonNullable<AutoLoadSummaryData['infoSection']>;

function NotActivatedSection({
  notActivated: { selectedContentValue, unSelectedContentValue },
  isAutoLoadEnabled,
  setAutoLoadEnabled,
}: Required<Pick<Info, 'notActivated'>> & SwitchProps) {
  // The texts change with the switch at once, because both versions are in the data already. A
  // missing version leaves the title and subtitle undefined.
  const content = isAutoLoadEnabled ? selectedContentValue : unSelectedContentValue;
  const { title, subtitle } = content?.value ?? {};

  // Sets the state and reports the press, as `lite_auto_load_toggle_on` for example. It submits no
  // action; that takes a press on one of the buttons.
  function toggle(isOn: boolean) {
    setAutoLoadEnabled(isOn);
    reportAmountPress(`lite_auto_load_toggle_${isOn ? 'on' : 'off'}`);
  }

  return (
    <View style={styles.info}>
      <Texts title={title} subtitle={subtitle} />
      <Switch
        accessibilityLabel={title?.text}
        value={isAutoLoadEnabled}
        onValueChange={toggle}
        trackColor={trackColor}
        ios_backgroundColor={trackColor.false}
        thumbColor={tesselPalette.white}
        {...knobInBrowser}
        style={isIOS && styles.smallSwitch}
      />
    </View>
  );
}

/**
 * The `false` colour is also passed as `ios_backgroundColor`, since iOS shows that one behind a
 * switch that is off. Both uses have to stay the same.
 */
const trackColor = { false: tesselColors.gray[100], true: tesselColors.success[500] };
/** In browsers, the knob would otherwise have another colour while the switch is on. */
const knobInBrowser: object =
  Platform.OS === 'web' ? { activeThumbColor: tesselPalette.white } : {};

function ActivatedSection({
  activated: { title, subtitle, tagValue, button },
  run,
}: Required<Pick<Info, 'activated'>> & { run: Run }) {
  return (
    <View style={styles.info}>
      <View style={styles.texts}>
        <View style={styles.tagged}>
          <Line value={title} />
          {tagValue ? <TagView {...tagValue} /> : null}
        </View>
        <Line value={subtitle} />
      </View>
      {button?.value ? (
        <TesselButton
          value={{ ...button.value, buttonSize: 'SMALL', style: flatStyle(button.value) }}
          onClick={() => run(button.action)}
        />
      ) : null}
    </View>
  );
}

/**
 * The zeros come after the spread, so they replace the vertical padding from the data and leave
 * its other styles alone.
 */
const flatStyle = ({ style }: ButtonValue) => ({ ...style, paddingTop: 0, paddingBottom: 0 });

function ModifySection({
  modifySection: { triggerTitle, triggerSubtitle, autoLoadTitle, autoLoadSubtitle, button },
  isModifiable,
  run,
}: Section<'modifySection'> & { isModifiable: boolean; run: Run }) {
  // The box around the button keeps its 36 by 36 size even when the button is missing, so the
  // texts beside it don't shift when the amount goes from '0' to '250'.
  return (
    <View style={styles.amounts}>
      <Texts title={triggerTitle} subtitle={triggerSubtitle} />
      <Texts title={autoLoadTitle} subtitle={autoLoadSubtitle} />
      <View style={styles.modify}>
        {isModifiable && button?.value ? (
          <TesselButton value={withName(button.value)} onClick={() => run(button.action)} />
        ) : null}
      </View>
    </View>
  );
}

/** Gives a button with only a picture a name for screen readers. */
const withName = (value: ButtonValue): ButtonValue =>
  value.image && !value.title
    ? { ...value, image: { alternateText: 'Change the amounts', ...value.image } }
    : value;

/**
 * The dates and the buttons are independent: either can be missing. The actions have no identifier
 * of their own, so their position is the key.
 */
function DetailSection({
  detailSection: { dateSection, actions },
  run,
}: Section<'detailSection'> & { run: Run }) {
  return (
    <View>
      {dateSection ? (
        <View style={styles.dates}>
          <View style={styles.date}>
            <Texts title={dateSection.startDateTitle} subtitle={dateSection.startDateValue} />
          </View>
          <View style={styles.date}>
            <Texts title={dateSection.endDateTitle} subtitle={dateSection.endDateValue} />
          </View>
        </View>
      ) : null}
      {actions ? (
        <View style={styles.actions}>
          {listOf(actions).map(({ value, action }, index) => (
            <TesselButton key={index} value={value} onClick={() => run(action)} />
          ))}
        </View>
      ) : null}
    </View>
  );
}

function Texts({ title, subtitle }: { title?: RichTextValue; subtitle?: RichTextValue }) {
  return (
    <View style={styles.texts}>
      <Line value={title} />
      <Line value={subtitle} />
    </View>
  );
}

/**
 * A missing value is passed on as it is, so callers needn't check their titles and subtitles.
 */
const Line = ({ value }: { value?: RichTextValue }) => (
  <TesselRichTextView richTextValue={value} variant={TypographyVariant.Body2} />
);

/**
 * The inset is set on the single rows and not on the card, so the contents line up while the
 * divider still spans the full width.
 */
const SIDE = 20;

/**
 * The -24 of `submitArea` cancels the `gap` of 24 in `sections`, so the two must change together.
 * Two dates of 40% and their gap of 15 fit side by side on a card wider than 115, its insets
 * included. `overflow: 'hidden'` cuts the contents off at the rounded corners.
 */
const styles = StyleSheet.create({
  card: { borderRadius: 8, overflow: 'hidden', backgroundColor: tesselPalette.white },
  info: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingVertical: 16,
    paddingHorizontal: SIDE,
  },
  texts: { flexShrink: 1, gap: 4 },
  tagged: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  smallSwitch: { transform: [{ scale: 0.8 }] },
  divider: { height: 1, backgroundColor: tesselColors.gray[200] },
  sections: { gap: 24, paddingTop: 16, paddingBottom: 12 },
  amounts: { flexDirection: 'row', gap: 16, paddingHorizontal: SIDE },
  modify: {
    width: 36,
    height: 36,
    marginLeft: 'auto',
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
  },
  dates: { flexDirection: 'row', gap: 15, marginBottom: 8, paddingHorizontal: SIDE },
  date: { width: '40%' },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 8,
    marginVertical: 14,
    marginHorizontal: SIDE,
  },
  // The negative margin only removes the gap. If it were larger, the button's area would cover the
  // section above and take its taps.
  submitArea: { marginHorizontal: 30, marginTop: -24 },
});
