/*
 * Renders the add-money form and the auto-load card with the real store, and checks what they show
 * and which actions they run. The function that runs actions is mocked, so a press only leaves a
 * record that actions() reads and clears. Many tests render again with a changed record, as after
 * a new fetch, to find out which values survive. The helpers at the top build the records and find
 * or operate the controls by their accessible names.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { DeviceEventEmitter, StyleSheet } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponent, ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import type { Action } from '@/network/wire/action';
import type {
  AmountInputValue,
  AutoLoadSummaryData,
  UPILiteAddMoneyWidgetData,
} from '@/network/wire/upiLite';
import * as platform from '@/platform/system/platform';
import { runAction } from '@/serverPages/actions/runAction';
import { AutoLoadSummaryWidget } from './AutoLoadSummary';
import { UPILiteAddMoneyWidget } from './UPILiteAddMoneyWidget';

// Jest moves these mocks above the imports, so the components already get the replaced modules.
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  // There is no navigator around the rendered views, so the screen is simply declared focused.
  useIsFocused: () => true,
}));
jest.mock('@/serverPages/actions/runAction', () => ({ runAction: jest.fn(async () => undefined) }));
// The tests replace flags of this module, which is only possible in a copy.
jest.mock('@/platform/system/platform', () => ({
  __esModule: true,
  ...jest.requireActual<object>('@/platform/system/platform'),
}));

/** Returns the actions that have been run since the last call. */
function actions(): Action[] {
  // Splicing empties the mock's own list of calls, so the next call of actions() starts from
  // nothing.
  const { calls } = jest.mocked(runAction).mock;
  return calls.splice(0).map(([{ action }]) => action);
}
// Drops calls left over from the previous test.
beforeEach(() => void actions());

const on = (view: ReactElement) => (
  <Provider store={store}>
    <ContentComponentProvider>
      {view}
      <ContentComponent />
    </ContentComponentProvider>
  </Provider>
);

/**
 * No start position is given, so the switch begins as off. The edit action has an empty
 * requestContext on purpose: modifyAction only adds the amount if there is one.
 */
const summary = (load: string): AutoLoadSummaryData => ({
  infoSection: {
    notActivated: {
      selectedContentValue: { value: { title: { text: 'Auto-load' } } },
      unSelectedContentValue: { value: { title: { text: 'Auto-load' } } },
    },
  },
  modifySection: {
    triggerSubtitle: { text: '₹200' },
    autoLoadSubtitle: { text: load },
    button: {
      value: { image: { source: 'pencil' } },
      action: { type: 'EDIT', params: { requestContext: {} } },
    },
  },
});

/**
 * Each call builds new objects, so rendering again passes a new record even if its content is the
 * same.
 */
const addMoney = (load = '₹500'): UPILiteAddMoneyWidgetData => ({
  amountInput: {
    name: 'amount',
    validationRuleList: [
      {
        ruleType: 'FIELD_COMPARE',
        operation: 'LESSER_THAN_OR_EQUAL',
        compareWithValue: 2000,
        errorMessage: 'You can add up to ₹2,000',
      },
    ],
  },
  amountChips: [{ value: { title: '₹1,000', actualTitle: '1000' } }],
  autoLoadSummary: summary(load),
  submitButton: { button: { value: { title: 'Add money' }, action: { type: 'LOAD' } } },
});

const field = () => screen.getByLabelText('Amount in rupees');
/**
 * Returns null if there is no such button, so that tests can also check its absence. press throws
 * instead.
 */
const button = (name: string) => screen.queryByRole('button', { name });
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const flip = (isOn: boolean) => fireEvent(screen.getByLabelText('Auto-load'), 'valueChange', isOn);

test('the submit button is only enabled for a valid amount', async () => {
  await render(on(<UPILiteAddMoneyWidget widgetData={addMoney()} />));
  expect(button('Add money')).toBeDisabled();

  // 2100 is over the limit of 2000. Typed text is also grouped, which is why the field shows
  // "2,100".
  await fireEvent.changeText(field(), '2100');
  expect(field()).toHaveDisplayValue('2,100');
  expect(screen.getByText('You can add up to ₹2,000')).toBeOnTheScreen();
  expect(button('Add money')).toBeDisabled();

  // The button writes its actualTitle straight into the state, so this text has no comma.
  await press('₹1,000');
  expect(field()).toHaveDisplayValue('1000');
  expect(button('Add money')).toBeEnabled();
  await fireEvent.changeText(field(), '');
  expect(button('Add money')).toBeDisabled();
});

test('the action contains what the page shows, even after the page has been fetched again', async () => {
  const { rerender } = await render(on(<UPILiteAddMoneyWidget widgetData={addMoney()} />));
  await flip(true);
  // The switch is on but the amount is still empty, and the edit button is missing. It is there
  // once 700 has been entered.
  expect(button('Change the amounts')).toBeNull();
  await fireEvent.changeText(field(), '700');
  await press('Change the amounts');
  expect(actions()).toEqual([{ type: 'EDIT', params: { requestContext: { amount: '700.00' } } }]);

  // The new record raises the top-up amount. The typed 700 and the switch must survive, while
  // topUpAmount must come from the new record.
  await rerender(on(<UPILiteAddMoneyWidget widgetData={addMoney('₹1,000')} />));
  await press('Add money');
  const sent = { amount: '700.00', autoLoadEnabled: true, triggerAmount: '200' };
  // The button's action had no params, so the merged action has an undefined requestContext, which
  // toEqual ignores.
  expect(actions()).toEqual([{ type: 'LOAD', params: { ...sent, topUpAmount: '1,000' } }]);

  // Auto-load is now active, so notActivated is gone. The user's earlier choice is still on, yet
  // autoLoadEnabled must be sent as false, or auto-load would be set up twice.
  const active = { ...summary('₹1,000'), infoSection: { activated: {} } };
  const given = { ...addMoney(), amountInput: { value: '500.00' }, autoLoadSummary: active };
  await rerender(on(<UPILiteAddMoneyWidget widgetData={given} />));
  expect(field()).toHaveDisplayValue('700');
  await press('Add money');
  // The params also contain the auto-load amounts, since modifySection is still in the record.
  // That is why only a part is compared.
  expect(actions()[0]?.params).toMatchObject({ amount: '700.00', autoLoadEnabled: false });
});

test('new start values from the server only replace what the user has not changed', async () => {
  // The changed subText makes the field's record differ although it brings no new amount.
  const page = (startsOn: boolean, subText: string) => {
    const { notActivated } = summary('₹500').infoSection!;
    const infoSection = {
      notActivated: { ...notActivated, selected: { fallbackValue: startsOn } },
    };
    const autoLoadSummary = { ...summary('₹500'), infoSection };
    return on(
      <UPILiteAddMoneyWidget
        widgetData={{ ...addMoney(), amountInput: { name: 'amount', subText }, autoLoadSummary }}
      />,
    );
  };
  const { rerender } = await render(page(false, 'Up to ₹2,000'));
  await fireEvent.changeText(field(), '700');
  // The user hasn't touched the switch, so it follows the new start value, and the edit button
  // shows that it is on. The typed 700 stays.
  await rerender(page(true, 'Up to ₹1,000'));
  expect(field()).toHaveDisplayValue('700');
  expect(button('Change the amounts')).toBeOnTheScreen();
  // From here on the user has made a choice, and off must hold even though the record still says
  // on.
  await flip(false);
  await rerender(page(true, 'Up to ₹1,000'));
  expect(button('Change the amounts')).toBeNull();
});

test('a new amount from the server only replaces one that the user has entered if it locks the field', async () => {
  const page = (amountInput: AmountInputValue) =>
    on(<UPILiteAddMoneyWidget widgetData={{ ...addMoney(), amountInput }} />);
  const { rerender } = await render(page({ value: '200' }));
  // The text still equals the old start value 200, so it follows to 300.
  await rerender(page({ value: '300' }));
  expect(field()).toHaveDisplayValue('300');
  await press('₹1,000');
  await rerender(page({ value: '400' }));
  expect(field()).toHaveDisplayValue('1000');
  // The field becomes locked with this record, so 500 replaces the picked 1000.
  await rerender(page({ value: '500', disabled: true }));
  expect(field()).toHaveDisplayValue('500');
  await press('₹1,000');
  // The field was locked before, so this is no new lock and the 1000 from the button stays.
  await rerender(page({ value: '500', disabled: true, subText: 'Once a day' }));
  expect(field()).toHaveDisplayValue('1000');
});

test('on iOS the submit button moves above the keyboard', async () => {
  jest.replaceProperty(platform, 'isIOS', true);
  await render(on(<UPILiteAddMoneyWidget widgetData={addMoney()} />));
  // Collects the bottom margins in the whole tree. Other views have one too, so the tests look for
  // 280 among them. It is a function because the tree must be read again after each event.
  const margins = () =>
    screen.container
      .queryAll(({ props }) => StyleSheet.flatten(props.style)?.marginBottom !== undefined)
      .map(({ props }) => StyleSheet.flatten(props.style).marginBottom);
  // Sends the event that React Native emits for the keyboard. act lets the state updates finish
  // before the margins are read.
  const keyboard = (event: string, height: number) =>
    act(() => DeviceEventEmitter.emit(event, { endCoordinates: { height } }));

  await keyboard('keyboardDidShow', 280);
  expect(margins()).toContain(280);
  await keyboard('keyboardDidHide', 0);
  expect(margins()).not.toContain(280);
});

test('the auto-load card shows and sends its amounts while it is switched on', async () => {
  const turnOn = { value: { title: 'Turn on' }, action: { type: 'CREATE' } };
  const card = () => ({ ...summary('₹500'), submitButton: { button: turnOn } });
  const { rerender } = await render(on(<AutoLoadSummaryWidget widgetData={card()} />));
  expect(button('Turn on')).toBeNull();
  await flip(true);
  await press('Turn on');
  // The card stands alone here, so no amount is sent, and the settings go into requestContext
  // instead of the top level.
  const sent = { autoLoadEnabled: true, triggerAmount: '200', topUpAmount: '500' };
  expect(actions()).toEqual([{ type: 'CREATE', params: { requestContext: sent } }]);

  // A new record puts this card's switch back to off, unlike in the form, where the choice is
  // kept.
  await rerender(on(<AutoLoadSummaryWidget widgetData={card()} />));
  expect(button('Turn on')).toBeNull();

  const activated = { title: { text: 'Auto-load is on' } };
  const active = { ...card(), infoSection: { activated } };
  await rerender(on(<AutoLoadSummaryWidget widgetData={active} />));
  expect(screen.queryByLabelText('Auto-load')).toBeNull();
  // An active card has no switch that could hide its submit button, so the button is there at
  // once.
  expect(button('Turn on')).toBeOnTheScreen();
});
