/*
 * Builds one gallery entry for each pair of card type and wallet state, 4 × 6 = 24 in all. Each
 * entry draws a sample server record through `ValueMapper`, inside a provider whose store reports
 * the chosen wallet state.
 */
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { ImageValue } from '@/network/wire/value';
import type { UPILiteState } from '@/npci/UPILiteSlice';
import { staticImage } from '@/platform/assets/staticImage';
import { ValueMapper } from '@/serverPages/cards/ValueMapper';

const page = (url: string): Action => ({ type: 'NAVIGATION', url });
const wallet: ImageValue = {
  source: staticImage('upi_lite/upi_lite_forward_icon_v2.png'),
  width: 24,
  height: 24,
};
const next = (title: string, url: string): RichCard['next'] => ({
  value: { title, buttonViewType: 'SOLID', buttonSize: 'SMALL' },
  action: page(url),
});

/**
 * The texts suit the rules for a bound wallet: `walletDescription` turns the first line into
 * "Balance: ₹500" for a balance of 500, and `walletTag` accepts only a tag that reads "low
 * balance" in any case.
 */
const profile: RichCard = {
  icon: wallet,
  title: { value: { text: 'UPI Lite' } },
  description: { value: { text: 'Balance: none\nPays without a PIN' } },
  tagValue: { text: 'Low balance', backgroundColor: '#FEF3F2', textColor: '#B42318' },
  next: next('Activate', '/upi_lite/onboarding'),
};

const layouts: Readonly<Record<string, RichCard>> = {
  UPI_LITE_HOME: { title: { value: { text: 'UPI Lite' } }, icon: wallet },
  UPI_LITE_PROFILE: profile,
  UPI_LITE_CHECK_BALANCE: profile,
  BALANCE_CARD: {
    superTitle: { text: 'Balance' },
    title: {
      value: {
        text: 'UPI Lite',
        typographyVariant: 'heading2',
        actionButtons: [{ value: { image: wallet }, action: { type: 'DEV__REFRESH_LITE' } }],
      },
    },
    description: { value: { text: 'Up to ₹500 without a PIN' } },
    next: next('Add money', '/upi_lite/addmoney'),
    tagValue: { richText: { text: 'Loads itself below ₹200' } },
  },
};

/**
 * An empty balance means unknown: the home title then shows ₹0, and the picture is `ACTIVATE`, not
 * `LOW_BALANCE`.
 */
const bound = (upiLiteBalance: string): Partial<UPILiteState> => ({
  upiLiteCLState: {
    header: { isSupported: true, isBound: true, isSyncRequired: false, upiLiteBalance },
  },
});
/**
 * The cast allows a partial record, which is enough because `shownWallet` reads only
 * `accountStatus`. Without a header the wallet counts as unbound, so this state offers
 * reactivation.
 */
const upiLiteAccountDetail = { accountStatus: 'ACTIVE' } as UPILiteState['upiLiteAccountDetail'];

const states: Readonly<Record<string, Partial<UPILiteState>>> = {
  'no wallet': {},
  'bound, ₹500': bound('500'),
  'bound, ₹150': bound('150'),
  'bound, no balance known': bound(''),
  'can be reactivated': { upiLiteAccountDetail },
  reactivating: { upiLiteAccountDetail, liteReactivating: true },
};

/** Renders its children as if the wallet were in this state. */
function WithWallet({ state, children }: PropsWithChildren<{ state: Partial<UPILiteState> }>) {
  const nothing: UPILiteState = {
    upiLiteCLState: {},
    liteBalanceUpdating: false,
    liteReactivating: false,
  };
  // Only `UPILiteStore` is replaced; dispatch and subscribe still belong to the real store, so
  // actions don't change the wallet shown. Each call returns a new root object, so a selector that
  // builds its result needs an equality check, as in `LiveCard`.
  const getState = () => ({ ...store.getState(), UPILiteStore: { ...nothing, ...state } });
  return <Provider store={{ ...store, getState }}>{children}</Provider>;
}

export const gallery: GalleryEntry[] = Object.entries(layouts).flatMap(([cardType, card]) =>
  Object.entries(states).map(([name, state]) => {
    // Created outside `draw`, so that drawing an entry again passes the same record.
    const record = { type: 'RichCard', cardType, ...card };
    return {
      name: `${cardType}: ${name}`,
      record,
      draw: () => <WithWallet state={state}>{ValueMapper(record)}</WithWallet>,
    };
  }),
);
