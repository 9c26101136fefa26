/*
 * The tests launch the app on a simulated phone, answer its requests with a fake fetch, and check
 * which pages are open and which binding requests were sent. Each test has to call openSimPage
 * first, because that resets the phone, launches the app and sets the shared variables for closing
 * it and for the recorded requests. The fake server answers from the page address or the action in
 * the request body. Tests then press buttons or change the SIM cards while a request is pending,
 * and the app is closed after each of them.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { goBack, push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import { allowPhoneAccess, launchApp, openPages, settle } from '@/testing/launchApp';

/**
 * The slot index counts from 0, and it is the number that a binding request is expected to carry
 * as "sim".
 */
const jio = { name: 'Jio', number: '919876543210', simSlotIndex: 0, ssid: 1 };
const airtel = { name: 'Airtel', number: '918765432109', simSlotIndex: 1, ssid: 2 };

/**
 * The SIM widget has to be in the second slot, because the page reads its data from there. With
 * autoSelectSingleSim, one SIM card is bound without a press on the button.
 */
const simPage: PageResponse = {
  slots: [
    { elementId: 'title' },
    {
      elementId: 'sims',
      slotType: 'WIDGET',
      dataId: 'sims',
      widget: {
        type: 'SIM_SELECTION_WIDGET',
        data: {
          autoSelectSingleSim: true,
          submitButton: { value: { title: 'Continue' }, action: { type: 'KVUPI__SIM_BINDING' } },
        },
      },
    },
  ],
};
/** The page opens at the second address when the user tries again after an error. */
const simPages = new Set<unknown>(['/sims', '/upi/onboard/sim_select']);
const type = 'DEFAULT_ACTION_RESPONSE';
/**
 * The tests that use this answer expect /verifying to be the only open page afterwards, so the SIM
 * page must not stay below it.
 */
const next = { type: 'NAVIGATION', url: '/verifying', params: { mode: 'clear' } };
const bound = { actionSuccess: true, actionResponseContext: { type, action: next } };

let close: () => Promise<void>;
/**
 * The binding requests that the app has sent since its launch, in order. Requests for pages aren't
 * recorded.
 */
let sent: { sim: number; simInfoList: unknown[]; mode: string }[];

/** Opens the SIM page on a phone with these SIM cards. */
async function openSimPage(sims: (typeof jio)[], answer: object, route: Routes, status = 200) {
  // The order matters: the reset removes what an earlier test has changed, and the SIM cards have
  // to be in the phone before the app starts.
  await phone.reset();
  allowPhoneAccess(true);
  phone.modules.DeviceModule.change({ sims });
  close = await launchApp('ACTIVE');
  sent = [];
  globalThis.fetch = async (_, init) => {
    const body = JSON.parse((init?.body as string | undefined) ?? '{}') as {
      pageUri?: string;
      actionRequestContext?: (typeof sent)[0] & { type: string };
    };
    const call = body.actionRequestContext;
    if (call?.type === 'KVUPI__SIM_BINDING') {
      sent.push(call);
      // The delay keeps the binding pending for a moment, so that a second press or the removal of
      // a SIM card can happen before the answer.
      await new Promise((resolve) => setTimeout(resolve, 50));
      return new Response(JSON.stringify({ RESPONSE: answer }), { status });
    }
    // Other addresses get a page without a widget, so that nothing on it can start a binding.
    const page = simPages.has(body.pageUri) ? simPage : { slots: [{ elementId: 'other' }] };
    return new Response(JSON.stringify({ RESPONSE: page }));
  };
  // Home replaces the whole stack, while the SIM page is pushed onto the pages that the launch has
  // opened.
  const open = route === Routes.Home ? resetNavigationStack : push;
  await act(async () => open(route, { url: '/sims' }));
  await settle();
}
afterEach(() => close());

/**
 * A loader that stays in the store would cover the next page too, so tests check that it is gone
 * once the page has been left or shows a choice.
 */
const isCovered = () => Boolean(store.getState().UiContext.lottieLoader);

// The second row proves that the slot is sent and not the position in the phone's list: Airtel is
// the only entry there, but "sim" has to be 1.
test.each([
  ['first', 0, [jio]],
  ['second', 1, [airtel]],
])('the only SIM card, in the %s slot, is bound once without asking', async (_, sim, sims) => {
  await openSimPage(sims, bound, Routes.SIMSelection);
  expect(sent).toEqual([expect.objectContaining({ sim, mode: 'clear' })]);
  expect(openPages()).toEqual(['/verifying']);
  expect(isCovered()).toBe(false);
});

test.each([Routes.SIMSelection, Routes.Home])(
  'the user chooses one of two SIM cards on the route %s',
  async (route) => {
    await openSimPage([jio, airtel], bound, route);
    const button = await waitFor(() => screen.getByRole('button', { name: 'Continue' }));
    // Nothing is chosen yet, so this press must not send anything.
    await userEvent.press(button);
    expect(sent).toEqual([]);
    await userEvent.press(screen.getByText('AIRTEL'));
    await fireEvent.press(button);
    // The second press comes while the first request is still pending, and it must not lead to a
    // second one.
    await fireEvent.press(button);
    await waitFor(() => expect(openPages()).toEqual(['/verifying']));
    expect(sent).toEqual([expect.objectContaining({ sim: 1 })]);
    // The request lists both SIM cards, although only one is bound.
    expect(sent[0]?.simInfoList).toHaveLength(2);
  },
);

test('nothing is bound a second time if a SIM card is removed during the binding', async () => {
  await openSimPage([jio, airtel], bound, Routes.SIMSelection);
  await userEvent.press(await waitFor(() => screen.getByText('JIO')));
  await fireEvent.press(screen.getByRole('button', { name: 'Continue' }));
  await waitFor(() => expect(sent).toHaveLength(1));
  // One SIM card is left now, which the page would bind by itself if it hadn't offered a choice
  // before.
  await act(async () => phone.modules.DeviceModule.change({ sims: [jio] }));
  await waitFor(() => expect(openPages()).toEqual(['/verifying']));
  expect(sent).toHaveLength(1);
});

// With two SIM cards the page has offered a choice, so it keeps asking when the count drops from 2
// to 1.
test('if a SIM card is removed, nothing is bound until the user continues with their choice', async () => {
  await openSimPage([jio, airtel], bound, Routes.SIMSelection);
  await userEvent.press(await waitFor(() => screen.getByText('JIO')));
  await act(async () => phone.modules.DeviceModule.change({ sims: [airtel] }));
  await settle();
  expect(openPages().at(-1)).toBe('/sims');
  expect(isCovered()).toBe(false);
  expect(sent).toEqual([]);

  // Another SIM card is now in the slot of the chosen one.
  const other = { ...airtel, simSlotIndex: 0 };
  await act(async () => phone.modules.DeviceModule.change({ sims: [other] }));
  await settle();
  await fireEvent.press(screen.getByRole('button', { name: 'Continue' }));
  await waitFor(() => expect(openPages()).toEqual(['/verifying']));
  // The request has to describe the list that the user saw, with the identifiers "1" and "2" as
  // strings, and not the card that is in slot 0 by now.
  const simInfoList = [jio, airtel].map(({ ssid }) => expect.objectContaining({ ssid: `${ssid}` }));
  expect(sent).toEqual([expect.objectContaining({ sim: 0, simInfoList })]);
});

test.each([true, false])(
  'after coming back from the next page, the user has to choose (SIM card accepted: %s)',
  async (actionSuccess) => {
    // This navigation doesn't clear the stack, so the SIM page stays below /help and the user can
    // go back to it.
    const action = { type: 'NAVIGATION', url: '/help' };
    const answer = { ...bound, actionSuccess, actionResponseContext: { type, action } };
    await openSimPage([jio], answer, Routes.SIMSelection);
    expect(openPages().at(-1)).toBe('/help');
    await act(async () => goBack());
    await waitFor(() => expect(screen.getByText('JIO')).toBeOnTheScreen());
    expect(openPages().at(-1)).toBe('/sims');
    expect(isCovered()).toBe(false);
    expect(sent).toHaveLength(1);
  },
);

// The answer has no action to follow, so the app opens its own error screen. Trying again opens
// the SIM page at the other address in simPages.
test('if the backend refuses the SIM card, the user can try again', async () => {
  await openSimPage([jio], { actionSuccess: false }, Routes.SIMSelection);
  expect(openPages()).toEqual(['/errorScreen/retrySimSelection']);
  expect(isCovered()).toBe(false);
  await userEvent.press(screen.getByText('Try again'));
  await settle();
  expect(openPages()).toEqual(['/upi/onboard/sim_select']);
});

// No error screen may appear in addition to the login page.
test('if the session has ended, only the login page opens', async () => {
  await openSimPage([jio], {}, Routes.SIMSelection, 401);
  expect(openPages()).toEqual(['/login']);
});

test('without a SIM card, an error page opens and nothing is bound', async () => {
  await openSimPage([], bound, Routes.SIMSelection);
  expect(openPages()).toEqual(['/error/noSim']);
  await userEvent.press(screen.getByText('Retry Later'));
  await settle();
  expect(screen.getByText(/^Kindly make sure you have an active SIM/)).toBeOnTheScreen();
  // The empty list takes over the new SIM card, but the user still has to choose it.
  await act(async () => phone.modules.DeviceModule.change({ sims: [jio] }));
  await waitFor(() => expect(screen.getByText('JIO')).toBeOnTheScreen());
  expect(sent).toEqual([]);
});

test('if the page can’t be fetched, the pages that have opened over it stay', async () => {
  await openSimPage([jio], bound, Routes.Home);
  const { fetch } = globalThis;
  // This request stays open until the test answers it, so that the failure arrives when another
  // page is in front.
  const { promise: late, resolve: answer } = Promise.withResolvers<Response>();
  globalThis.fetch = (url, init) =>
    JSON.stringify(init?.body ?? '').includes('/slow') ? late : fetch(url, init);
  await act(async () => push(Routes.SIMSelection, { url: '/slow' }));
  await act(async () => push(Routes.Home, { url: '/help' }));
  answer(new Response('{}', { status: 500 }));
  await settle();
  expect(openPages().at(-1)).toBe('/help');
  // Only now is the failed page in front again, so only now may the error screen replace the
  // stack.
  await act(async () => goBack());
  await waitFor(() => expect(openPages()).toEqual(['/errorScreen/somethingWentWrong']));
});
