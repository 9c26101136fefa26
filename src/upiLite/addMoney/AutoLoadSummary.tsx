/*
 * Draws the card of automatic loading out of the server's summary: information on top, and below
 * the divider the amounts, dates and buttons, which show only while the switch is on.
 * AutoLoadSummaryWidget holds the switch position itself and hands it down with a setter;
 * AutoLoadSummaryView can also be used alone by an owner that holds the position and passes an
 * amount. Presses on the server's buttons travel up through `run` or the submit button to `submit`
 * of useSubmission, some of them after modifyAction or autoLoadAction has prepared the action.
 * Switching sends no action: it changes the position and reports the press.
 */
import { useState } from 'react';
import { Platform, StyleSheet, Switch, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselColors, tesselPalette } from '@/designsystem/tokens/colors';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import { reportAmountPress } from '@/forms/customFields/autoLoad';
import { useSubmission } from '@/forms/formHost';
import { SubmitButton } from '@/forms/SubmitButton';
import type { Action } from '@/network/wire/action';
import type { AutoLoadSummaryData } from '@/network/wire/upiLite';
import type { ButtonValue, RichTextValue } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { TagView } from '@/widgets/TagView';
import { autoLoadAction, modifyAction, startsOn } from './addMoneyRules';

/** How the wallet loads itself, with the buttons that change it. */
export function AutoLoadSummaryWidget({ widgetData }: WidgetProps<AutoLoadSummaryData>) {
  // A summary with an `activated` part counts as on even if startsOn says no. ActivatedSection has
  // no switch, so with `isOn` false the amounts and dates would stay hidden and nobody could bring
  // them up.
  const isOn = startsOn(widgetData) || Boolean(widgetData.infoSection?.activated);
  // The position is kept together with the object it was set for, and compared by identity. Say
  // the user switches on under data A, which holds { A, true }. When data B arrives with `isOn`
  // false, A is no longer the current object, so false shows at once, without an effect. A new
  // object with equal content resets the switch too.
  const [held, setHeld] = useState({ widgetData, isOn });
  // An answer of the server says how things stand, whatever the user has switched since.
  const isAutoLoadEnabled = held.widgetData === widgetData ? held.isOn : isOn;
  // `amount` and `onboardingFlow` are left out here, so the button that changes the amounts is
  // available and modifyAction gets undefined as its amount.
  return (
    <AutoLoadSummaryView
      summary={widgetData}
      isAutoLoadEnabled={isAutoLoadEnabled}
      setAutoLoadEnabled={(isOnNow) => setHeld({ widgetData, isOn: isOnNow })}
    />
  );
}

/**
 * The view is controlled: the owner keeps the position, and no component below holds a copy. An
 * owner that ignores the setter leaves the switch where it was.
 */
interface SwitchProps {
  isAutoLoadEnabled: boolean;
  setAutoLoadEnabled: (isEnabled: boolean) => void;
}

interface ViewProps extends SwitchProps {
  summary: AutoLoadSummaryData;
  /** What is being loaded, as it is sent. */
  amount?: string;
  /** The card is a part of loading money, which sends the switch too. */
  onboardingFlow?: boolean;
}

export function AutoLoadSummaryView({ summary, amount, onboardingFlow, ...toggle }: ViewProps) {
  const { infoSection, modifySection, detailSection, submitButton } = summary;
  const { submit, isLoading } = useSubmission();
  // A button may come without an action, and a press on it then does nothing.
  const run = (action?: Action) => action && submit(action);
  // Outside the onboarding flow the amounts can be changed at any time. Within it a positive
  // amount must be there first: '500' passes, while '0', '' and a missing amount, which becomes
  // NaN, all hide the button.
  const isModifiable = !onboardingFlow || Number(amount) > 0;

  // `modifyAction` is reached only with an action, so a button that has none stays without effect.
  // The submit button has two ways out: `onSubmit` sends the action after autoLoadAction has
  // worked on it with the whole summary, while `onClick` sends what it is given unchanged.
  return (
    <View style={styles.card}>
      <InfoSection infoSection={infoSection} run={run} {...toggle} />
      <View style={styles.divider} />
      {toggle.isAutoLoadEnabled ? (
        <>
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
              onSubmit={(action) => submit(autoLoadAction(action, summary, true))}
              onClick={run}
              containerStyle={styles.submitArea}
            />
          ) : null}
        </>
      ) : null}
    </View>
  );
}

type Run = (action?: Action) => void;
/**
 * Makes the named part required, so the caller has to check that it is there before it renders the
 * component, as AutoLoadSummaryView does.
 */
type Section<Name extends keyof AutoLoadSummaryData> = Required<Pick<AutoLoadSummaryData, Name>>;

function InfoSection({
  infoSection: { notActivated, activated } = {},
  run,
  ...toggle
}: Pick<AutoLoadSummaryData, 'infoSection'> & SwitchProps & { run: Run }) {
  // If the server sends both parts, this one wins and the switch is shown. If it sends neither, or
  // no `infoSection` at all, nothing is drawn above the divider.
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
  // Each position has its own texts, so they change together with the switch. Missing content
  // leaves both lines without a value, and the switch without its label, which is the title's
  // text.
  const content = isAutoLoadEnabled ? selectedContentValue : unSelectedContentValue;
  const { title, subtitle } = content?.value ?? {};

  // Uses the new position from the argument, because `isAutoLoadEnabled` still has the old one
  // during this call. Switching on reports `lite_auto_load_toggle_on`.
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
 * The colour for off is used twice: on iOS the track's own background also shows while the switch
 * is off.
 */
const trackColor = { false: tesselColors.gray[100], true: tesselColors.success[500] };
/** Only there has the knob another colour while it is on. */
const knobInBrowser: object =
  Platform.OS === 'web' ? { activeThumbColor: tesselPalette.white } : {};

function ActivatedSection({
  activated: { title, subtitle, tagValue, button },
  run,
}: Required<Pick<Info, 'activated'>> & { run: Run }) {
  // The size and the flat style come after the spread, so they win over what the server sent for
  // this button.
  return (
    <View>
      <View style={styles.info}>
        <View style={styles.tagged}>
          <Line value={title} />
          {tagValue ? <TagView {...tagValue} /> : null}
        </View>
        {button?.value ? (
          <TesselButton
            value={{ ...button.value, buttonSize: 'SMALL', style: flatStyle(button.value) }}
            onClick={() => run(button.action)}
          />
        ) : null}
      </View>
      <Line value={subtitle} />
    </View>
  );
}

/**
 * Keeps the rest of the server's style. The two paddings must stay behind the spread, or the
 * server's values would make the button higher than its line.
 */
const flatStyle = ({ style }: ButtonValue) => ({ ...style, paddingTop: 0, paddingBottom: 0 });

function ModifySection({
  modifySection: { triggerTitle, triggerSubtitle, autoLoadTitle, autoLoadSubtitle, button },
  isModifiable,
  run,
}: Section<'modifySection'> & { isModifiable: boolean; run: Run }) {
  // The box of 36 by 36 is drawn even without a button, so the texts beside it don't shift when an
  // amount is entered and the button appears.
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

/** A pencil says nothing to people who don't see it. */
const withName = (value: ButtonValue): ButtonValue =>
  value.image && !value.title
    ? { ...value, image: { alternateText: 'Change the amounts', ...value.image } }
    : value;

function DetailSection({
  detailSection: { dateSection, actions },
  run,
}: Section<'detailSection'> & { run: Run }) {
  // Dates and actions are independent of each other, and either may be absent. The actions must
  // stay last, since the submit area that follows is pulled up by 24 over the end of this section.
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
  // This box may shrink, so that a long text wraps instead of pushing the switch out of its row.
  return (
    <View style={styles.texts}>
      <Line value={title} />
      <Line value={subtitle} />
    </View>
  );
}

const Line = ({ value }: { value?: RichTextValue }) => (
  <TesselRichTextView richTextValue={value} variant={TypographyVariant.Body2} />
);

const styles = StyleSheet.create({
  card: { borderRadius: 8, backgroundColor: tesselPalette.white },
  divider: { height: 1, backgroundColor: tesselColors.gray[200] },
  info: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    padding: 16,
  },
  texts: { flexShrink: 1, gap: 4 },
  smallSwitch: { transform: [{ scale: 0.8 }] },
  tagged: { flexDirection: 'row', alignItems: 'center', gap: 8, flexShrink: 1 },
  amounts: { flexDirection: 'row', gap: 16, padding: 16 },
  modify: { width: 36, height: 36, marginLeft: 'auto' },
  dates: { flexDirection: 'row', gap: 15, marginTop: 24, marginBottom: 8, paddingHorizontal: 16 },
  date: { width: '40%' },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 8,
    marginVertical: 14,
    marginHorizontal: 20,
  },
  // It reaches up over the buttons above it, which still take their taps.
  submitArea: { marginHorizontal: 30, marginTop: -24, pointerEvents: 'box-none' },
});
