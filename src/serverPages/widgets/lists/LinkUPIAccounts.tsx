/*
 * Draws sections of account cards below each other, and passes the continue button to
 * `SubmitBelowPage`. A section shows either its own list or a single card that `failureCard`
 * builds from the server's message. Both are drawn by `CardList`, so the message has to be brought
 * into the shape of a rich card first. A tap on the button comes back to `ContinueButton`, whose
 * action handler runs the action and then supplies the loading state that disables the button.
 */
import { StyleSheet, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { useTheme } from '@/designsystem/tokens/theme';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { CardsViewType, OrientationType, type RichCard } from '@/network/wire/card';
import type { SubmitButtonData } from '@/network/wire/form';
import type { CardSection, LinkUPIAccountsData } from '@/network/wire/list';
import type { RenderableComponent } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { ValueType } from '@/serverPages/cards/ValueMapper';
import { SubmitBelowPage } from '@/serverPages/forms/SubmitBelowPage';
import { CardList } from '@/serverPages/pages/list/CardList';

/** The accounts that the user can link. The button below them is always visible. */
export function LinkUPIAccounts({ widgetData, dataId }: WidgetProps<LinkUPIAccountsData>) {
  const { sections, continueButton } = widgetData;
  return (
    <View style={styles.sections}>
      {listOf(sections).map((section, index) => (
        <PrimitiveCardsList key={index} {...section} dataId={dataId} />
      ))}
      {continueButton ? <ContinueButton submitButton={continueButton} /> : null}
    </View>
  );
}

function ContinueButton({ submitButton }: { submitButton: SubmitButtonData }) {
  // The button itself is drawn in the slot below the page, and may disappear from there. Its call,
  // and the UPI PIN that it may ask for, belong to this view, which stays.
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  const { isLoading } = actionHandler.actionState;
  const { insets } = usePlatformSafeArea();
  // The button is enabled only if the server explicitly sends `disabled: false` and no call is
  // running. If the field is missing, the button stays disabled. The bottom inset is added to the
  // padding, so an inset of 34 gives 50.
  return (
    <SubmitBelowPage
      submitButton={submitButton}
      isDisabled={isLoading || (submitButton.button?.value?.disabled ?? true)}
      isLoading={isLoading}
      onSubmit={(action) => tap(action)}
      onClick={(action) => tap(action)}
      containerStyle={[styles.belowPage, { paddingBottom: 16 + insets.bottom }]}
    />
  );
}

/** A section with its accounts, or with a card that says why there are none. */
function PrimitiveCardsList({ title, list, failCard, dataId }: CardSection & { dataId?: string }) {
  const { theme } = useTheme();
  const { formatTextStylesForUI } = useStyles();
  // A message takes precedence: if the server sends both a `failCard` with a value and a `list`,
  // the list isn't drawn.
  const failure = failureCard(failCard);
  return (
    <View style={failure && styles.failedSection}>
      {title ? (
        <View style={styles.title}>
          <TextView
            variant={TypographyVariant.Heading6}
            weight={FontWeight.Medium}
            style={[{ color: theme.colors.secondary }, formatTextStylesForUI(title.style)]}
          >
            {title.text}
          </TextView>
        </View>
      ) : null}
      {failure ? (
        <View style={styles.failure}>
          <CardList items={[failure]} dataId={dataId} />
        </View>
      ) : (
        <CardList items={listOf(list)} dataId={dataId} />
      )}
    </View>
  );
}

/** Turns the message that replaces the accounts into a card with an icon at the end. */
function failureCard(failCard: CardSection['failCard']): RenderableComponent<RichCard> | undefined {
  // A `failCard` without a value doesn't count as a failure, so the section shows its list.
  if (!failCard?.value) {
    return undefined;
  }
  // These two are taken out because the card needs them in another shape: the title is wrapped in
  // a `value`, and the icon becomes the image of `next`.
  const { title, actionIcon, ...value } = failCard.value;
  // The spreads come first, so that the fields set here win over what the server sent, such as its
  // own `type` or horizontal padding. Its other styles are kept.
  return {
    ...failCard,
    value: {
      ...value,
      type: ValueType.RICH_CARD,
      viewType: CardsViewType.RICH_CARD,
      title: { value: title },
      next: { value: { image: { ...actionIcon }, style: { padding: 0 } } },
      style: { ...value.style, paddingHorizontal: normalizeHorizontal(16) },
      orientation: OrientationType.LANDSCAPE,
    },
  };
}

/**
 * This has to stay above `styles`, which calls `normalizeVertical` as soon as the module loads.
 * `failureCard` can stand further up, since it runs only during rendering.
 */
const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  sections: { gap: normalizeVertical(20) },
  failedSection: { marginTop: normalizeVertical(20) },
  title: { marginBottom: normalizeVertical(10) },
  failure: { marginVertical: normalizeVertical(12) },
  belowPage: {
    width: '100%',
    paddingHorizontal: 16,
    backgroundColor: tesselPalette.white,
    elevation: 5,
  },
});
