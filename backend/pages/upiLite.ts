/*
 * Serves the pages on which users activate, fill, manage and close the wallet, and choose its
 * auto-load amounts. The table at the end binds each path to its source. The sources only read the
 * user's records and describe widgets; changes begin with the actions on their buttons. Records
 * hold money in paise, while the widgets get rupees, so amounts are divided by 100 on the way out.
 * The add-money page and the management page share one auto-load card, which passes its own path
 * to the amounts form so that the user can return.
 */
import type { SubmitButtonData } from '@/network/wire/form';
import type { AutoLoadSummaryData, UPILiteAddMoneyWidgetData } from '@/network/wire/upiLite';
import type { ImageValue, RichTextValue } from '@/network/wire/value';
import type { PageSource, UserVisit } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { fullDayOf } from '../builders/day.ts';
import { formSlot } from '../builders/form.ts';
import { alwaysFetched, neverCached, page, slot, widget } from '../builders/page.ts';
import { rupees } from '../builders/rupees.ts';
import { sheetPage } from '../builders/sheet.ts';
import { button, buttonSlot, cardSlot, picture, richText, titleSlot } from '../builders/widgets.ts';
import { WALLET_NAME } from '../ledger/parties.ts';
import { roomInWallet } from '../ledger/topUps.ts';
import { accountOf, titleOf } from './bankAccounts.ts';
import { autoLoadEditor } from './dev/forms/autoLoad.ts';
import { ADD_MONEY_PAGE, balanceCard, MANAGEMENT_PAGE } from './walletCards.ts';

export const ONBOARDING_PAGE = '/upi_lite/onboarding';
/**
 * These two paths aren't exported: buttons in this file navigate to them, and the table at the end
 * must list them too.
 */
const AUTO_LOAD_PAGE = '/upi_lite/auto_load';
const CLOSING_PAGE = '/upi_lite/close';

/** The page where users see the wallet's balance, manage its auto-load, and close it. */
const management: PageSource = {
  answer: (visit) => {
    // Without a wallet, or with a closed one, only the balance card remains, because there is
    // nothing to load or close.
    const { wallet } = visit.user.records;
    return page(
      { pn: 'UPILiteManagement', pgid: 'upi_lite_management' },
      [
        cardSlot('balance', [balanceCard(visit)]),
        ...(wallet?.isOpen
          ? [
              slot('autoLoad', widget('UPI_LITE_AUTO_LOAD_SUMMARY_WIDGET', autoLoadCard(visit))),
              buttonSlot('close', [
                button(
                  `Close ${WALLET_NAME}`,
                  navigate(CLOSING_PAGE, { screenType: 'BottomSheet' }),
                  { buttonViewType: 'OUTLINE' },
                ),
              ]),
            ]
          : []),
      ],
      { pageTitle: WALLET_NAME, ...alwaysFetched },
    );
  },
};

/** Asks before closing the wallet, and says where its money goes. */
const closing: PageSource = {
  answer: ({ user }) => {
    const { wallet } = user.records;
    // In paise, and 0 if there is no wallet: 80000 reads as ₹800 in the sheet.
    const balance = wallet?.money.balance ?? 0;
    // Spreading a missing wallet gives an empty object, so the lookup gets an object in either
    // case. If it finds no account, the sheet says "your bank".
    const account = accountOf(user, { ...wallet });
    return sheetPage(
      `Close ${WALLET_NAME}?`,
      balance > 0
        ? `${rupees.format(balance / 100)} goes back to ${account ? titleOf(account) : 'your bank'}`
        : 'There is no money in it',
      'Keep it',
      button(`Close ${WALLET_NAME}`, action('KVUPI__UPI_LITE_DEREGISTRATION')),
    );
  },
};

/** Adds money to the wallet. The first time, this also activates the wallet. */
const addMoney: PageSource = {
  answer: (visit) => {
    const { user, path, requestContext } = visit;
    // In rupees from here on. The message, the validation rule and the chips share this value so
    // that they agree: with 70000 paise of room, the limit is ₹700, the chips for ₹200 and ₹500
    // work, and the one for ₹1,000 is disabled.
    const room = roomInWallet(user) / 100;
    const limit = `You can add up to ${rupees.format(room)}`;
    // The input starts with the amount from the request context, so "800.00" appears as "800", but
    // "800.50" stays as it is. The auto-load card loses its own submit button here, which leaves
    // "Add money" as the only one in the widget.
    const data: UPILiteAddMoneyWidgetData = {
      amountInput: {
        name: 'amount',
        value: typedAmount(requestContext.amount),
        maxCharacters: 10,
        autoFocus: true,
        validationRuleList: [
          {
            ruleType: 'FIELD_COMPARE',
            operation: 'LESSER_THAN_OR_EQUAL',
            compareWithValue: room,
            errorMessage: limit,
          },
        ],
      },
      amountChips: [200, 500, 1000].map((amount) =>
        button(rupees.format(amount), undefined, {
          actualTitle: String(amount),
          buttonViewType: 'OUTLINE',
          buttonSize: 'SMALL',
          disabled: amount > room,
        }),
      ),
      autoLoadSummary: { ...autoLoadCard(visit), submitButton: undefined },
      amountLimitText: richText(`${WALLET_NAME} can hold up to ₹2,000`),
      submitButton: submit('Add money', 'KVUPI__UPI_LITE_ADD_MONEY_INIT'),
    };
    return page(
      { pn: 'UPILiteAddMoney', pgid: 'upi_lite_add_money' },
      [slot('money', widget('UPI_LITE_ADD_MONEY_WIDGET', data))],
      {
        pageTitle: path === ONBOARDING_PAGE ? `Activate ${WALLET_NAME}` : 'Add money',
        // The app fetches the page each time. The cached one lasts long enough that the typed
        // amount is still there after the user has cancelled the PIN.
        pageTTL: 0,
        hardTTL: 5 * 60_000,
      },
    );
  },
};

/** The app always sends paise, such as "800.00". Users don't type them if there are none. */
const typedAmount = (amount: unknown) =>
  typeof amount === 'string' ? amount.replace(/\.00$/, '') : undefined;

/** Shows the wallet's auto-load. The switch is on already if the amounts were just chosen. */
function autoLoadCard({ user, origin, path, requestContext }: UserVisit): AutoLoadSummaryData {
  // The amounts are in paise. `since` falls back to 0 so that the dates below can be computed
  // without it.
  const { state, trigger, amount, since = 0 } = user.records.autoLoad;
  const amounts = {
    triggerTitle: richText('When below'),
    triggerSubtitle: strong(rupees.format(trigger / 100)),
    autoLoadTitle: richText('Load'),
    autoLoadSubtitle: strong(rupees.format(amount / 100)),
  };
  if (state === 'OFF') {
    // The form receives this path as `requestContext.from` and hands it on when the user saves.
    const from = { params: { requestContext: { from: path } } };
    // Only the boolean `true` turns the switch on; a missing value or the string "true" leaves it
    // off. The amounts can be edited in this state alone, hence the pencil button.
    return {
      infoSection: {
        notActivated: {
          selected: { fallbackValue: requestContext.autoLoadEnabled === true },
          selectedContentValue: {
            value: { title: strong('Auto-load'), subtitle: richText('Adds money by itself') },
          },
          unSelectedContentValue: {
            value: { title: strong('Auto-load'), subtitle: richText('Never run out of money') },
          },
        },
      },
      modifySection: {
        ...amounts,
        button: { value: { image: pencil(origin) }, action: navigate(AUTO_LOAD_PAGE, from) },
      },
      submitButton: submit('Turn on', 'KVUPI__LITE_AUTOLOAD_CREATE_INIT'),
    };
  }
  // "OFF" has returned above, so each state other than "ACTIVE" is shown as paused, with a button
  // to resume.
  const isActive = state === 'ACTIVE';
  const change = (title: string, type: string) =>
    button(title, action(type), { buttonViewType: 'OUTLINE', buttonSize: 'SMALL' });
  // There is no submit button in this branch, since auto-load already exists. The end date keeps
  // the day and month of the start: 5 March 2026 gives 5 March 2050. A start on 29 February ends
  // on 1 March, because 2050 is not a leap year.
  return {
    infoSection: {
      activated: {
        title: strong('Auto-load'),
        subtitle: richText(isActive ? 'Adds money by itself' : 'Adds no money for now'),
        tagValue: {
          richText: richText(isActive ? 'Active' : 'Paused', {
            style: { fontSize: 12, lineHeight: 16, color: isActive ? '#027A48' : '#B54708' },
          }),
          style: {
            backgroundColor: isActive ? '#D1FADF' : '#FEF0C7',
            borderRadius: 8,
            paddingHorizontal: 8,
          },
        },
      },
    },
    // Other amounts need a new consent, so the user has to turn auto-load off before changing them.
    modifySection: amounts,
    detailSection: {
      dateSection: {
        startDateTitle: richText('Since'),
        startDateValue: strong(fullDayOf(since)),
        endDateTitle: richText('Until'),
        endDateValue: strong(fullDayOf(new Date(since).setFullYear(2050))),
      },
      actions: [
        isActive
          ? change('Pause', 'KVUPI__LITE_AUTOLOAD_PAUSE_INIT')
          : change('Resume', 'KVUPI__LITE_AUTOLOAD_UNPAUSE_INIT'),
        change('Turn off', 'KVUPI__LITE_AUTOLOAD_CANCEL_INIT'),
      ],
    },
  };
}

const strong = (text: string): RichTextValue =>
  richText(text, { style: { color: '#1D2939', fontWeight: 'semibold' } });

const pencil = (origin: string): ImageValue =>
  picture(origin, 'profile/upi_options/manage_upi_ids.png', { width: 20, height: 20 });

/**
 * The request context is empty at this point: the action itself names no amount, neither for
 * adding money nor for turning on auto-load.
 */
const submit = (title: string, type: string): SubmitButtonData => ({
  button: button(title, action(type, { params: { requestContext: {} } })),
});

/** The user chooses the auto-load amounts, and then returns to the page that opened this one. */
const autoLoadForm: PageSource = {
  answer: ({ user, requestContext: { from, amount } }) => {
    const { autoLoad } = user.records;
    // `from` and `amount` aren't used by this page. They only pass through to the save action, and
    // dropping `from` would lose the way back.
    const save = action('DEV__CHOOSE_AUTO_LOAD', { params: { from, amount } });
    // The editor takes rupees as strings, so a trigger of 20000 paise fills in "200".
    return page(
      { pn: 'UPILiteAutoLoad', pgid: 'upi_lite_auto_load' },
      [
        titleSlot('Never run out of money', 'We add money when little is left'),
        formSlot(
          'autoLoad',
          [autoLoadEditor(String(autoLoad.trigger / 100), String(autoLoad.amount / 100))],
          { submitButton: { button: button('Save', save) } },
        ),
      ],
      { pageTitle: 'Auto-load', ...neverCached },
    );
  },
};

/**
 * Two paths share `addMoney`, which tells them apart by the visit's path: it decides the title,
 * and where the auto-load form returns to.
 */
export const upiLitePages: readonly [string, PageSource][] = [
  [ONBOARDING_PAGE, addMoney],
  [ADD_MONEY_PAGE, addMoney],
  [MANAGEMENT_PAGE, management],
  [AUTO_LOAD_PAGE, autoLoadForm],
  [CLOSING_PAGE, closing],
];
