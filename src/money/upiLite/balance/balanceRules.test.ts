/*
 * Checks the rules that turn wallet state and server values into what the cards show. The table
 * runs titles, picture and tag over the same wallets, so that their different treatment of one
 * balance is visible side by side. The later tests cover reactivation, the description, icons and
 * the refresh button.
 */
import type { TagValue } from '@/network/wire/value';
import type { UPILiteState } from '@/npci/UPILiteSlice';
import {
  homePicture,
  refreshButton,
  shownWallet,
  walletDescription,
  walletTag,
  walletTitle,
  withPicture,
  type ShownWallet,
} from './balanceRules';

/**
 * `isReactivating` is fixed to false, so "Reactivating" can't appear in the table; it has its own
 * test, which starts from the store's state.
 */
const wallet = (isBound: boolean, balance: string | number, isActive = true): ShownWallet => ({
  isBound,
  balance,
  isActive,
  isReactivating: false,
});
/**
 * The odd case and the spaces show that the tag's text is trimmed and lowercased before it is
 * compared.
 */
const lowBalance: TagValue = { text: ' Low BALANCE ' };

// The limit is 200 and the comparison is strict, so 200 isn't low but 199.99 is. An empty balance
// would convert to 0, yet it counts as unknown and gets `ACTIVATE`; "unknown" becomes NaN, with
// the same result. The last row has a low balance but no tag, because a tag also needs a bound
// wallet.
test.each([
  // The columns: bound, balance, active; then the titles on the home page and the management page,
  // the picture, and whether the card has a tag.
  [true, '500', true, 'Plus Balance:  ₹500', '₹500', undefined, false],
  [true, 200, true, 'Plus Balance:  ₹200', '₹200', undefined, false],
  [true, '199.99', true, 'Plus Balance:  ₹199.99', '₹199.99', 'LOW_BALANCE', true],
  [true, '0', false, 'Plus Balance:  ₹0', '₹0', 'LOW_BALANCE', true],
  [true, '', true, 'Plus Balance:  ₹0', '₹0', 'ACTIVATE', false],
  [true, 'unknown', true, 'Plus Balance:  ₹unknown', '₹unknown', 'ACTIVATE', false],
  [false, '', false, 'Activate UPI Lite', 'Activate UPI Lite', 'ACTIVATE', false],
  [false, '500', true, 'Reactivate zeniUPI Plus', 'Reactivate zeniUPI Plus', 'ACTIVATE', false],
  [false, 150, true, 'Reactivate zeniUPI Plus', 'Reactivate zeniUPI Plus', 'LOW_BALANCE', false],
])(
  'the card of a wallet with bound: %s, balance: "%s", active: %s has the right texts and picture',
  (isBound, balance, isActive, home, management, picture, isTagged) => {
    const shown = wallet(isBound, balance, isActive);
    expect(walletTitle(shown, { cardType: 'UPI_LITE_HOME', displayLabel: 'Plus' })).toBe(home);
    expect(walletTitle(shown, { cardType: 'BALANCE_CARD', displayLabel: '' })).toBe(management);
    expect(homePicture(shown, 200)).toBe(picture);
    // `toBe` compares identity: the server's tag is passed on as it is, not rebuilt.
    expect(walletTag(shown, 200, lowBalance)).toBe(isTagged ? lowBalance : undefined);
    expect(walletTag(shown, 200, { text: 'New' })).toBeUndefined();
  },
);

test('"Reactivating" is only shown for an active wallet that the phone lacks', () => {
  // `liteReactivating` is true in all three cases, so the other fields decide. A bound wallet
  // shows its balance first, and an inactive one is offered activation before the flag is looked
  // at.
  const title = (state: Partial<UPILiteState>) =>
    walletTitle(
      shownWallet({
        upiLiteCLState: {},
        liteBalanceUpdating: false,
        liteReactivating: true,
        ...state,
      }),
      { displayLabel: 'Plus' },
    );
  const header = { isSupported: true, isBound: true, isSyncRequired: false, upiLiteBalance: 5 };
  const upiLiteAccountDetail = { accountStatus: 'ACTIVE' } as UPILiteState['upiLiteAccountDetail'];
  expect(title({ upiLiteAccountDetail })).toBe('Reactivating');
  expect(title({})).toBe('Activate UPI Lite');
  expect(title({ upiLiteAccountDetail, upiLiteCLState: { header } })).toBe('Plus Balance:  ₹5');
});

test('the balance replaces the text after the first colon, up to the end of the line', () => {
  // The match starts at the first colon and stops at the line break, so ": none: yet" goes as a
  // whole and "Pay:" stays.
  const text = 'Balance: none: yet\nPay: without a PIN';
  // In a replacement string, `$&` would insert the matched text. The balance comes out literally
  // because the rule passes a function.
  expect(walletDescription(wallet(true, '1$&'), { text, noOfLines: 2 })).toEqual({
    text: 'Balance: ₹1$&\nPay: without a PIN',
    noOfLines: 2,
  });
  expect(walletDescription(wallet(false, '150'), { text })?.text).toBe(text);
});

test('an icon keeps its badge when its picture changes', () => {
  const badge = { source: 'badge' };
  expect(withPicture({ source: 'a', width: 24 }, 'b')).toEqual({ source: 'b', width: 24 });
  // With a `baseImage`, the new source goes into that inner image, and the badge beside it is left
  // alone.
  expect(
    withPicture(
      { type: 'ContainerImageValue', baseImage: { source: 'a' }, childImage: badge },
      'b',
    ),
  ).toEqual({ type: 'ContainerImageValue', baseImage: { source: 'b' }, childImage: badge });
});

test('the refresh button is the one without the animation', () => {
  // The animation stands first in the list, so taking simply the first button would fail. If it is
  // the only button, there is nothing to press.
  const turning = { value: { image: { source: 'REFRESH_LOTTIE' } } };
  const still = { value: { image: { source: 'refresh.png' } } };
  expect(refreshButton({ actionButtons: [turning, still] })).toBe(still);
  expect(refreshButton({ actionButtons: [turning] })).toBeUndefined();
  expect(refreshButton({})).toBeUndefined();
});
