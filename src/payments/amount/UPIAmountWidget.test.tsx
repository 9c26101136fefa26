import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { NetworkStateContext } from '@/platform/connectivity/NetworkManagerProvider';
import { unknownQuality } from '@/platform/connectivity/networkQualityMonitor';
import { RemoteConfigContext } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { useChooseToPay } from '../chooseToPay/useChooseToPay';
import { getAmountInputMockedData, type PayeeOnPage } from './amountPage';
import { UPIAmountWidget, type AmountWidgetProps } from './UPIAmountWidget';

jest.mock('../chooseToPay/useChooseToPay');

const triggerAction = jest.fn(async () => undefined);
beforeEach(() => {
  jest.mocked(useChooseToPay).mockReturnValue({ triggerAction } as never);
});

async function show(payee: PayeeOnPage, props?: Partial<AmountWidgetProps>) {
  const widgetData = getAmountInputMockedData(payee, true, 'VPA').slots[0].widget.data;
  await render(
    <Provider store={store}>
      <RemoteConfigContext value={{ config: null }}>
        <NetworkStateContext value={{ ...unknownQuality, checkIsNetworkSlow: () => undefined }}>
          <UPIAmountWidget isNewFlow mode="VPA" widgetData={widgetData} {...props} />
        </NetworkStateContext>
      </RemoteConfigContext>
    </Provider>,
  );
}

test('a typed amount can be paid', async () => {
  await show({});
  expect(screen.getByRole('button', { name: 'Pay ₹0' })).toBeDisabled();
  await fireEvent.changeText(screen.getByLabelText('Amount in rupees'), '1500');
  await fireEvent.press(screen.getByRole('button', { name: 'Pay ₹1,500' }));
  expect(triggerAction).toHaveBeenCalledWith('', 'VPA', {});
});
