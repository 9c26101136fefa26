/*
 * Tests buying a plan from a list of cards and from the sheet of a single plan, and what the cards
 * and the bought plan show. The views run with the real store, a simulated phone and a server with
 * scripted answers. Tests press buttons by their accessible names, then compare the calls that
 * reached the server, the reported taps and the loader in the store. A test that needs a slow
 * answer must script it before the tap.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { Action } from '@/network/wire/action';
import type { RechargePlanCard, RechargePlanDetail } from '@/network/wire/recharge';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { selectLottieLoader, selectSnackbar } from '@/platform/ui/UiContextSlice';
import { serveScripts, type ScriptedAnswer } from '@/testing/testServers';
import { RechargeCard } from './PlanCard';
import { RechargeDetailsBottomSheet } from './PlanDetailsSheet';
import { RechargeDetailsWidget } from './RechargeDetailsWidget';
import { useRechargeFromCards } from './useRecharge';

// Jest moves this call above the imports, so modules already see the environment 'production' when
// they load. The other settings stay real.
jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

const server = serveScripts();

/**
 * The navigation object below reads this at each call, so a test can move the page to the back
 * without drawing it again.
 */
let isInFront = true;
beforeEach(async () => {
  await phone.reset();
  // Tests that script nothing themselves get a successful answer.
  server.script([{ body: { RESPONSE: { actionSuccess: true } } }]);
  isInFront = true;
});

/**
 * The amount 1 differs from the prices of the plans, so the expected calls also prove that a
 * plan's price replaces it while the operator is kept.
 */
const rechargeAction: Action = {
  type: 'DEV__RECHARGE',
  params: { operator: 'AIRTEL', rechargeAmount: 1 },
};

/**
 * The last argument replaces whole fields, so an id can be removed by passing undefined. Without a
 * price, the plan still has an id, 'Pundefined', and only the price is missing.
 */
const planFor = (price?: number, more?: Partial<RechargePlanCard>): RechargePlanCard => ({
  rechargePlanId: `P${price}`,
  rechargePlanDetail: {
    amountDetail: { value: price },
    validityDetail: { value: 28, valueText: '28 days' },
  },
  ...more,
});

const openDetails = jest.fn();

/**
 * Connects cards to the hook as a page with a list does. The pending plan is found by identity, so
 * equal plans in two objects are told apart, and a test must keep its plan objects between
 * renders. The index is the key because a plan may have no id.
 */
function Cards({ plans, action }: { plans: readonly RechargePlanCard[]; action?: Action }) {
  const { recharge, pendingPlan } = useRechargeFromCards(action);
  return plans.map((plan, index) => (
    <RechargeCard
      key={index}
      rechargeCardData={plan}
      isLoading={plan === pendingPlan}
      onRecharge={recharge}
      onDetailsClick={openDetails}
    />
  ));
}

const navigation = { isFocused: () => isInFront, addListener: () => () => undefined };
const draw = (view: React.ReactElement) =>
  render(<NavigationContext value={navigation as never}>{view}</NavigationContext>);
/**
 * Names differ between the views: a card has 'Recharge, ₹299, 28 days' and the sheet 'Recharge
 * ₹299'. The query throws unless exactly one button matches.
 */
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

/** The server answers once the returned function is called. */
function holdBack(answer: ScriptedAnswer = {}): () => void {
  // The promise runs its callback at once, so this placeholder has been replaced by the real
  // resolver before it is returned.
  let send = () => {};
  const after = new Promise<void>((resolve) => {
    send = resolve;
  });
  server.script([{ ...answer, after }]);
  return send;
}

/** The sent calls. A failed call is repeated with the same id, and counts once. */
const sent = () => {
  // A map keeps the place of a key's first entry, so repeated calls don't change the order. For
  // example, a call for 299 that fails and is sent again, followed by one for 19, gives two
  // entries in that order.
  const calls = new Map(server.requests.map((call) => [call.headers['x-request-id'], call.body]));
  return [...calls.values()].map(
    (body) => (JSON.parse(body) as { actionRequestContext: object }).actionRequestContext,
  );
};
const recharge = (price: number) => ({
  type: 'DEV__RECHARGE',
  operator: 'AIRTEL',
  rechargePlanId: `P${price}`,
  rechargeAmount: price,
});
/**
 * The loader is read from the store, since the drawn cards don't contain it.
 */
const isCovered = () => selectLottieLoader(store.getState()) !== undefined;
/** The taps on plans that were reported to one of the analytics services. */
const reportedTaps = () =>
  phone.events.filter(
    ({ name, service }) => service === 'NewRelicAgent' && name.startsWith('Recharge_Plan'),
  );

test.each<[string, ScriptedAnswer]>([
  ['an answer', { body: { RESPONSE: { actionSuccess: true } } }],
  ['a failure', { status: 500 }],
])('one recharge runs at a time, under a loader until %s comes', async (_, answer) => {
  // The answer is held back so that the following taps fall within the running call.
  const send = holdBack(answer);
  await draw(<Cards plans={[planFor(299), planFor(19)]} action={rechargeAction} />);
  await press('Recharge, ₹299, 28 days');
  // Neither a second tap on the same plan nor a tap on another one may start a call.
  await press('Recharge, ₹299, 28 days');
  await press('Recharge, ₹19, 28 days');
  await waitFor(() => expect(sent()).toEqual([recharge(299)]));
  expect(isCovered()).toBe(true);
  // Only the tapped card is busy, although the loader covers them all.
  expect(screen.getAllByRole('button', { busy: true })).toEqual([
    screen.getByRole('button', { name: 'Recharge, ₹299, 28 days' }),
  ]);

  send();
  await waitFor(() => expect(isCovered()).toBe(false));
  // The next page slides in over the cards.
  isInFront = false;
  // The call has ended, so only the lost focus can stop this tap.
  await press('Recharge, ₹19, 28 days');
  isInFront = true;
  await press('Recharge, ₹19, 28 days');
  await waitFor(() => expect(sent()).toEqual([recharge(299), recharge(19)]));
  // Of the five taps, the first on 299 and the last on 19 count. Ignored taps aren't reported
  // either, because the report is made only once a recharge starts.
  expect(reportedTaps()).toHaveLength(2);
});

test.each([false, true])(
  'a late answer counts unless the plans have closed (closed: %s)',
  async (isClosed) => {
    // The store outlives a test, so the message names its case. A toast left by the other case
    // can't be mistaken for this one.
    const toastMessage = `late ${isClosed}`;
    const actionResponseContext = { type: 'TOAST_MESSAGE', toastMessage };
    const send = holdBack({ body: { RESPONSE: { actionSuccess: true, actionResponseContext } } });
    await draw(<Cards plans={[planFor(299)]} action={rechargeAction} />);
    await press('Recharge, ₹299, 28 days');
    await waitFor(() => expect(sent()).toEqual([recharge(299)]));
    if (isClosed) {
      // Unmounting runs the cleanup of the hook, which gives up the call.
      await screen.unmount();
    }
    send();
    // In the closed case nothing happens that could be waited for, so both cases get a fixed 100
    // ms for the answer to arrive.
    await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
    const { message } = selectSnackbar(store.getState()) ?? {};
    expect(message === toastMessage).toBe(!isClosed);
  },
);

test('without a network nothing is sent, and the plans can be used again later', async () => {
  store.dispatch(updateInternetConnection(false));
  await draw(<Cards plans={[planFor(299)]} action={rechargeAction} />);
  await press('Recharge, ₹299, 28 days');
  expect(isCovered()).toBe(false);
  await act(async () => store.dispatch(updateInternetConnection(true)));
  // The tap made without a network isn't kept and sent once the network is back.
  expect(sent()).toEqual([]);
  await press('Recharge, ₹299, 28 days');
  await waitFor(() => expect(sent()).toEqual([recharge(299)]));
});

test('no tap is sent or reported for a plan without a price or id, or on a page without an action', async () => {
  // A price of 0 counts as no price, so this plan can't be bought although it has an id.
  const free = planFor(0, { rechargeActionTitle: 'Free' });
  const nameless = planFor(19, { rechargePlanId: undefined, rechargeActionTitle: 'Nameless' });
  await draw(<Cards plans={[free, nameless]} action={rechargeAction} />);
  await press('Free, ₹0, 28 days');
  await press('Nameless, ₹19, 28 days');
  // The plan itself could be bought here. For a list, the missing action stops the tap before it
  // is reported, unlike in the sheet, where the tap is still reported.
  await draw(<Cards plans={[planFor(299)]} />);
  await press('Recharge, ₹299, 28 days');
  expect([sent(), reportedTaps()]).toEqual([[], []]);
});

test('the details of a plan open by its id, unless the plan is no longer sold', async () => {
  const plans = [planFor(299), planFor(19, { tags: ['DISCONTINUED'] })];
  await draw(<Cards plans={plans} action={rechargeAction} />);
  await press('View details, ₹299, 28 days');
  await press('View details, ₹19, 28 days');
  await press('Recharge, ₹19, 28 days');
  expect(openDetails.mock.calls).toEqual([['P299']]);
  // The list must have exactly one entry, so this also shows that the two taps on the discontinued
  // plan went unreported.
  expect(reportedTaps()).toMatchObject([{ name: 'Recharge_Plan_ViewDetails' }]);
  expect(sent()).toEqual([]);
});

const benefits = (count: number) => Array.from({ length: count }, () => ({ name: 'Films' }));
const talktime = { valueText: '₹14.95', label: 'Talktime' };

// Each row gives the details, the texts that must appear and the number of benefit pictures. A
// data label without a value is still shown, with the talk time as its value. At most two pictures
// are expected: five benefits give two and the text '+3', since 5 - 2 = 3.
test.each<[string, RechargePlanDetail, string[], number]>([
  ['data', { dataDetail: { valueText: '1.00 GB/day', label: 'Data' } }, ['1 GB/day', 'Data'], 0],
  ['talk time', { talktimeDetail: talktime }, ['₹14.95', 'Talktime'], 0],
  [
    'talk time beside a data label',
    { dataDetail: { label: 'Data' }, talktimeDetail: talktime },
    ['₹14.95', 'Data'],
    0,
  ],
  ['one benefit', { specialBenefits: benefits(1) }, ['Benefits'], 1],
  ['five benefits', { specialBenefits: benefits(5) }, ['Benefits', '+3'], 2],
])('a card shows %s', async (_, rechargePlanDetail, texts, pictures) => {
  await draw(<Cards plans={[{ rechargePlanDetail }]} />);
  for (const text of texts) {
    expect(screen.getByText(text)).toBeOnTheScreen();
  }
  expect(screen.queryAllByLabelText('Benefits image')).toHaveLength(pictures);
  // Also proves that no surplus is shown for the rows without one, such as a '+0'.
  expect(screen.queryAllByText(/^\+/)).toHaveLength(texts.includes('+3') ? 1 : 0);
});

describe('the sheet of a plan', () => {
  test('buys the plan without a loader over the page', async () => {
    const send = holdBack();
    await draw(
      <RechargeDetailsBottomSheet
        rechargePlanData={planFor(299)}
        rechargeAction={rechargeAction}
      />,
    );
    await press('Recharge ₹299');
    await press('Recharge ₹299');
    await waitFor(() => expect(sent()).toEqual([recharge(299)]));
    // The sheet marks its own button as busy, so the loader for lists of cards must stay away.
    expect(isCovered()).toBe(false);
    expect(reportedTaps()).toHaveLength(1);
    send();
    // Waits for the end of the call, so that its last updates happen within this test.
    await waitFor(() => expect(screen.queryByRole('button', { busy: true })).toBeNull());
  });

  // The last column is the number of reported taps. A missing action still gives one, because the
  // hook reports the tap before it looks for the action. The other two plans are refused earlier.
  test.each([
    ['the plan has no price', planFor(), 'Recharge', 0],
    ['the plan is no longer sold', planFor(19, { tags: ['PLAN_DISCONTINUED'] }), 'Recharge ₹19', 0],
    ['there is no action', planFor(19), 'Recharge ₹19', 1],
  ])('buys nothing if %s', async (reason, plan, button, told) => {
    // The row is recognised by its text, so the two must be changed together.
    const action = reason === 'there is no action' ? undefined : rechargeAction;
    await draw(<RechargeDetailsBottomSheet rechargePlanData={plan} rechargeAction={action} />);
    await press(button);
    expect(reportedTaps()).toHaveLength(told);
    expect(sent()).toEqual([]);
  });
});

test('a bought plan shows its full description and its benefits after a tap on "Show more"', async () => {
  // 21 characters repeated ten times make 210, well over the 90 that are shown at first.
  const text = 'Calls without limit. '.repeat(10);
  const widgetData = {
    description: { text, showMoreButton: { title: 'Show more' } },
    benefits: {
      renderableComponents: [
        { value: { type: 'PrimitiveCard', title: { value: { text: 'Films' } } } },
        {},
      ],
    },
  };
  await draw(<RechargeDetailsWidget widgetData={widgetData} dataId="" />);
  expect(screen.getByText(`${text.slice(0, 90)}...Show more`)).toBeOnTheScreen();
  expect(screen.queryByText('Films')).toBeNull();
  await press('Show more');
  // Text queries trim what they find on the screen, so the space at the end of the text has to go
  // here too.
  expect(screen.getByText(text.trim())).toBeOnTheScreen();
  expect(screen.getByText('Films')).toBeOnTheScreen();
  expect(screen.queryByText('Show more')).toBeNull();
});
