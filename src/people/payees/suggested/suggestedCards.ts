/*
 * Builds card data in the same shape as the server's widgets, so that one component can draw
 * either. Names are settled in two steps: fetchContactNameForVPAsIfExists first puts names of
 * contacts into the payees, and the card builder then picks the name to show. The payment cards
 * carry an action that takes the address or number to the amount screen. Nothing is kept between
 * calls, and the input is not changed.
 */
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { Action } from '@/network/wire/action';
import type { PrimitiveCard } from '@/network/wire/card';
import type { SendMoneyRequestContext } from '@/network/wire/payment';
import type { RenderableComponent, RichTextValue } from '@/network/wire/value';
import type { CardSummaryListData } from '@/network/wire/widget';
import { newId } from '@/platform/chance';
import type { SelfPayData } from '@/platform/remoteConfig/defaults';
import type { RecentPayeeEntry, SuggestedContactEntry } from '../RecentPayeesSlice';

type CardItem = RenderableComponent<PrimitiveCard>;

/** The grid on the home page: a card for the user's own accounts, and then these payees. */
export const buildSuggestedVPAListWidgetData = (
  payees: readonly RecentPayeeEntry[],
  selfPay: SelfPayData,
) => gridOf([buildSelfPayVerticalCard(selfPay), ...payees.map(buildSuggestedVPAVerticalCard)]);

/** The same grid with placeholders, while there are no payees to show. */
export const buildSuggestedVPAListShimmerData = (count: number, selfPay: SelfPayData) =>
  gridOf([
    buildSelfPayVerticalCard(selfPay),
    ...Array.from({ length: count }, buildSuggestedVPAShimmerVerticalCard),
  ]);

/** Cards for the list in which the user chooses whom to pay. */
export const buildRecentContactsListWidgetData = (
  contacts: readonly SuggestedContactEntry[],
): PrimitiveCard[] => contacts.map(buildRecentContactCard);

/** Payees whom the user also paid by their number get their name from the phone book. */
export function fetchContactNameForVPAsIfExists(
  payees: readonly RecentPayeeEntry[],
  suggestedContacts: ReadonlyMap<string, SuggestedContactEntry> = new Map(),
): RecentPayeeEntry[] {
  // Contacts without a name are left out, so that an empty name can't replace the payee's own. If
  // two contacts share an address, the later one gives the name.
  const names = new Map(
    [...suggestedContacts.values()]
      .filter(({ contactName }) => contactName)
      .map(({ vpa, contactName }) => [vpa, contactName]),
  );
  // The found name goes into `name`, so a `contactName` that the payee already has still comes
  // first on the card. Payees without a matching contact keep their name.
  return payees.map((payee) => ({ ...payee, name: names.get(payee.vpa) ?? payee.name }));
}

const gridOf = (renderableComponents: CardItem[]): CardSummaryListData => ({
  renderableComponents,
  orientation: 'GRID',
  colGap: 13,
  gap: 0,
  numGridColumns: 4,
});

/**
 * Unlike the cards of payees, this one takes its address from the settings and passes no request
 * context, because no payee is chosen yet.
 */
function buildSelfPayVerticalCard({ url, iconUrl }: SelfPayData): CardItem {
  return {
    value: {
      ...verticalCard,
      title: { value: nameBelow('Self pay', tesselPalette.color_gray_600) },
      icon: {
        type: 'ImageValue',
        source: iconUrl,
        dynamicImageUrl: iconUrl,
        width: 40,
        height: 40,
        alternateText: 'self_pay',
        style: { borderColor: tesselPalette.color_gray_50 },
      },
    },
    action: {
      ...navigation('self_pay_sendmoney_wd_it'),
      url,
      screenType: 'BottomSheet',
      params: {},
    },
  };
}

function buildSuggestedVPAVerticalCard({ contactName, name, vpa }: RecentPayeeEntry): CardItem {
  // `||` also passes over an empty contact name, which `??` would keep.
  const shownName = contactName || name;
  // Destructuring takes the first whole code point, so a character that needs two UTF-16 units
  // isn't cut in half. An empty name gives an empty initial. For "josé d'souza" the initial is
  // "j", shown as "J", and the title becomes "José D'Souza".
  const [initial = ''] = shownName;
  return {
    value: {
      ...verticalCard,
      avatar: { type: 'AvatarValue', charToShow: initial.toUpperCase() },
      title: { value: nameBelow(inTitleCase(shownName)) },
    },
    action: payAction('VPA', vpa),
  };
}

/**
 * Has no action, as there is nobody to pay yet.
 */
function buildSuggestedVPAShimmerVerticalCard(): CardItem {
  // `false` always shows the placeholders and never the card, whatever the state of the page.
  const visible = false;
  return {
    value: {
      ...verticalCard,
      icon: {
        type: 'AvatarValue',
        iconSize: 'SMALL',
        containerViewType: 'SQUARE',
        shimmerProps: {
          shimmerWidth: 40,
          shimmerHeight: 40,
          shimmerStyle: { borderRadius: 8, marginLeft: 0, marginRight: 0 },
          visible,
        },
      },
      title: {
        value: {
          ...nameBelow('Something'),
          shimmerProps: {
            shimmerWidth: 80,
            shimmerHeight: 20,
            shimmerStyle: { marginTop: 8 },
            visible,
          },
        },
      },
    },
  };
}

/**
 * A contact without a name is titled with the number, whose digits the title case leaves as they
 * are. The action sits on the description and pays by number, while the cards in the grid pay by
 * UPI address.
 */
function buildRecentContactCard({ contactName, mobile }: SuggestedContactEntry): PrimitiveCard {
  return {
    type: 'PrimitiveCard',
    orientation: 'PORTRAIT',
    style: centred,
    title: { value: { type: 'RichTextValue', text: inTitleCase(contactName || mobile) } },
    description: {
      value: { type: 'RichTextValue', text: mobile },
      action: payAction('CONTACT', mobile),
    },
  };
}

/**
 * Must stay above `verticalCard`, which reads it while the module loads. The functions above read
 * both only when they are called.
 */
const centred = { alignItems: 'center', justifyContent: 'center' };

/**
 * The grid cards spread this, which copies only the top level. They all share the one `style`
 * object, so it must not be changed in place.
 */
const verticalCard: PrimitiveCard = {
  type: 'PrimitiveCard',
  cardType: 'VERTICAL_GRID_CARD',
  orientation: 'PORTRAIT',
  style: centred,
};

const nameBelow = (text: string, color: string = tesselPalette.color_gray_800): RichTextValue => ({
  type: 'RichTextValue',
  text,
  noOfLines: 1,
  showClipboard: false,
  style: { color, fontSize: 14, lineHeight: 18, textAlign: 'center' },
  containerStyle: { marginTop: 4 },
});

/**
 * `mode` says what `paymentAddress` holds: a UPI address for VPA, a mobile number for CONTACT. The
 * two must be changed together.
 */
function payAction(mode: 'VPA' | 'CONTACT', paymentAddress: string): Action {
  const requestContext = {
    mode,
    paymentAddress,
    type: 'KVUPI__SEND_MONEY',
  } satisfies SendMoneyRequestContext;
  return {
    ...navigation('Pay_friend_home_wd_it'),
    url: '/txn/amt/v3',
    screenType: 'AmountInputV2',
    params: { requestContext },
  };
}

/**
 * Callers spread this first and then add where to go. `newId` is called for each action, so cards
 * don't share one `iid`.
 */
const navigation = (clickKey: string): Action => ({
  type: 'NAVIGATION',
  loginType: 'LOGIN_NOT_REQUIRED',
  tracking: {
    iid: newId(),
    pgid: 'kvupi-dynam-a001',
    wn: 'CARD_SUMMARY_LIST',
    ck: clickKey,
    pn: 'Home',
  },
});

/** Many names are written in capital letters. */
const inTitleCase = (name: string) =>
  name.replace(
    /[\p{L}\p{M}\p{N}_]+/gu,
    (word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase(),
  );
