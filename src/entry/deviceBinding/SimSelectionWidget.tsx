/*
 * Shows the phone's SIM cards as radio cards with a button that binds the chosen one. The list is
 * a copy of what the phone returned, and the row, the choice and the slot that is sent all refer
 * to this copy. The binding comes from the surrounding page if there is one, and otherwise from
 * the widget itself. While a binding is in progress, neither the choice nor the button reacts. A
 * separate check replaces the widget's page when airplane mode is on.
 */
import { useIsFocused } from '@react-navigation/native';
import { use, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { ChoiceArea } from '@/designsystem/options/ChoiceArea';
import { RadioButtonType, RadioMark } from '@/designsystem/options/RadioButton';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { replaceNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { ImageValue } from '@/network/wire/value';
import type { SimSelectionData, WidgetProps } from '@/network/wire/widget';
import { staticImage } from '@/platform/assets/staticImage';
import { unawaited } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { MatchOperatorNameRegexHelper } from '@/platform/device/simCards';
import { ErrorScreenPageData } from '@/serverPages/actions/errorScreens/errorCatalogue';
import { simOptions, slotOfChoice, type SimOption } from './simChoice';
import { SimBindingContext, useSimBinding } from './useSimBinding';
import { useSimCards } from './useSimCards';

/** Lists the phone's SIM cards, so that the user can choose one to which the phone is bound. */
export function SimSelectionWidget({
  widgetData: { submitButton },
}: Pick<WidgetProps<SimSelectionData>, 'widgetData'>) {
  const { value, action } = submitButton ?? {};
  const sims = useSimCards();
  // In airplane mode, the app can't read the SIM cards. The list keeps showing those that it has
  // shown before, so that the user can go on choosing.
  const [listed, setListed] = useState(sims);
  // The list follows the phone only while it is unknown or empty. It can go from undefined to no
  // cards and then to one card, but after that it stays as it is. As the state is set while
  // rendering, useSimCards has to return the same object until the cards change, or an empty list
  // would render endlessly.
  if (sims !== listed && !listed?.SIMSlotInfo.length) {
    setListed(sims);
  }
  // The id of the chosen row, which is the slot as a string. Undefined keeps the button disabled.
  const [chosen, setChosen] = useState<string>();
  // Hooks have to run in each render, so the widget creates its own binding even if the page's
  // binding is used instead.
  const ownBinding = useSimBinding();
  const { bind, isBinding } = use(SimBindingContext) ?? ownBinding;
  useAirplaneModeCheck();
  // During a binding the choice is locked, so that the marked row stays the one that was sent.
  const choose = (id: string) => !isBinding && setChosen(id);

  return (
    <View style={styles.list}>
      {listed &&
        simOptions(listed).map((option) => (
          <SimSelectionCard
            key={option.id}
            option={option}
            icon={operatorLogo(option.title)}
            selected={option.id === chosen}
            onToggle={choose}
          />
        ))}
      {listed?.SIMSlotInfo.length === 0 && (
        <TextView variant={TypographyVariant.Body2} style={styles.subtitle}>
          {ErrorScreenPageData.NO_SIM.description?.value?.text}
        </TextView>
      )}
      {value && (
        <View style={styles.submit}>
          <TesselButton
            value={value}
            isDisabled={chosen === undefined || isBinding}
            isLoading={isBinding}
            // The slot has to come from the list that the user sees. In the phone, another SIM card
            // may be in this slot by now.
            onClick={() => listed && action && bind(action, listed, slotOfChoice(listed, chosen))}
          />
        </View>
      )}
    </View>
  );
}

/** Shows an error screen in airplane mode, because the phone can't send the binding SMS then. */
function useAirplaneModeCheck(): void {
  const isInFront = useIsFocused();
  useEffect(() => {
    // Each run of the effect has its own flag, which the cleanup clears when the page loses the
    // front or closes.
    let isWanted = isInFront;
    unawaited(async () => {
      // The flag is checked again after the wait, because the user may have left by then, and the
      // error screen would replace the page that they are on now. The first check avoids asking
      // the phone while another page is in front.
      if (isWanted && (await DeviceInfoManager.isAirplaneModeOn()) && isWanted) {
        replaceNavigationStack(Routes.ErrorScreen, {
          url: '/error/airplaneOn',
          errorScreenType: 'AIRPLANE_MODE_ON',
        });
      }
    });
    return () => {
      isWanted = false;
    };
  }, [isInFront]);
}

/**
 * The parent holds the choice. A card only reports its id when pressed, and it shows the selection
 * that it is given.
 */
interface CardProps {
  option: SimOption;
  icon?: ImageValue;
  selected: boolean;
  onToggle: (id: string) => void;
}

/** A SIM card that the user can choose. */
export function SimSelectionCard({ option, icon, selected, onToggle }: CardProps) {
  // The row for an empty slot is disabled, so it is faded and can't be chosen.
  const { id, title, subtitle, disabled } = option;
  return (
    <ChoiceArea
      role="radio"
      isChecked={selected}
      disabled={disabled}
      onPress={() => onToggle(id)}
      style={({ pressed }) => [
        styles.card,
        selected && styles.chosen,
        (pressed || disabled) && styles.faded,
      ]}
    >
      {icon && <ImageComponentResolve value={icon} />}
      <View style={styles.texts}>
        <TextView variant={TypographyVariant.Body1} weight={FontWeight.Medium}>
          {title}
        </TextView>
        {subtitle ? (
          <TextView
            variant={TypographyVariant.Body2}
            weight={FontWeight.Regular}
            style={styles.subtitle}
          >
            {subtitle}
          </TextView>
        ) : null}
      </View>
      <RadioMark selected={selected} radioButtonType={RadioButtonType.RICH} />
    </ChoiceArea>
  );
}

/**
 * The names have to be in lower case, because they are compared with a lowercased name and are
 * also the names of the image files. A new entry needs an image with the same name.
 */
const operatorsWithLogo = ['airtel', 'jio', 'mtnl', 'vi', 'bsnl'];

/**
 * Finds the logo through the normalized operator name. If that is "JIO", the file is jio.webp, and
 * a name that isn't in the list gets simcard.webp.
 */
export function operatorLogo(name: string): ImageValue {
  const operator = MatchOperatorNameRegexHelper(name).toLowerCase();
  const file = operatorsWithLogo.includes(operator) ? operator : 'simcard';
  return {
    type: 'ImageValue',
    source: staticImage(`onboarding/SimSelectionPage/${file}.webp`),
    width: 32,
    height: 32,
    containerViewType: 'SQUARE',
    iconSize: 'MEDIUM',
  };
}

/**
 * In the card's style array, "chosen" comes after "card", so its border colour wins. "faded"
 * serves both pressed and disabled cards.
 */
const styles = StyleSheet.create({
  list: { gap: 12 },
  submit: { marginTop: 12 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: tesselPalette.color_gray_200,
    backgroundColor: tesselPalette.white,
  },
  chosen: { borderColor: tesselPalette.color_success_500 },
  faded: { opacity: 0.5 },
  texts: { flex: 1, gap: 2 },
  subtitle: { color: tesselPalette.color_gray_500 },
});
