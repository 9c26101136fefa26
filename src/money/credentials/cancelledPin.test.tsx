/*
 * Taps a card that needs the UPI PIN and cancels on the simulated PIN page, to see the card change
 * to its loader and back. The app's real store is used, so the connection, the registration with
 * the library and a token have to be set up before the card is rendered.
 */
import '@/app/features';
import { act, render, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { storeNPCIToken } from '@/npci/storedCredentials';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { PrimitiveCardView } from '@/serverPages/cards/PrimitiveCardView';

test('a card that asks for the UPI PIN shows a loader until the user cancels, each time', async () => {
  await phone.reset();
  store.dispatch(updateInternetConnection(true));
  const { challenge: token = '' } = (await RiloUpiHandler.getChallengeFromCL('initial')) ?? {};
  await RiloUpiHandler.registerApp('9', token);
  await storeNPCIToken(token, 1);
  const action = {
    type: 'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT',
    params: { clLibraryAction: { params: { credDetails: { credType: ['balance'] } } } },
  };
  await render(
    <Provider store={store}>
      <PrimitiveCardView description={{ value: { text: 'Check balance' }, action }} />
    </Provider>,
  );
  const pinPage = () => phone.modules.RiloUpiHandlerModule.state.pinPage;
  // The second round shows that a cancelled capture leaves nothing behind that would keep the next
  // tap from opening the page.
  for (let time = 1; time <= 2; time += 1) {
    await userEvent.press(screen.getByText('Check balance'));
    await waitFor(() => expect(pinPage()).not.toBeNull());
    expect(screen.queryByText('Check balance')).toBeNull();
    // The back press changes React state from outside the testing library, hence the act.
    await act(async () => phone.pressBack());
    await waitFor(() => expect(screen.getByText('Check balance')).toBeOnTheScreen());
  }
});
