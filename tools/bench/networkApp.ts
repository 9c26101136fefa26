/** The part of the app that `network.ts` measures. A user is signed in and has a UPI session. */
import { store } from '@/app/store';
import { Aapi } from '@/network/client/Aapi';
import { updateCLStore } from '@/npci/CLContextSlice';
import { setDeviceInfo, updateSimSlotInfo } from '@/platform/device/DeviceInfoSlice';
import { FormatSimCardInfo } from '@/platform/device/simCards';
import { updateSession } from '@/session/session';

const expiry = Date.now() + 3_600_000;
void store.dispatch(updateSession({ isLoggedIn: true, isUPISessionActive: true, at: 'access' }));
store.dispatch(
  updateCLStore({
    npciTokenStore: { token: 'token', expiry },
    npciKeyStore: { key: 'key', expiry },
  }),
);
store.dispatch(setDeviceInfo({ riloUA: 'Payments/0.0.1' }));
store.dispatch(
  updateSimSlotInfo(
    FormatSimCardInfo([{ name: 'Airtel', number: '919876543210', simSlotIndex: 0, ssid: 1 }]),
  ),
);

/**
 * Fetches a page as a screen does. Resolves when the store notifies its subscribers of the answer.
 */
async function fetchThroughApp(pageUri: string): Promise<void> {
  const call = store.dispatch(Aapi.endpoints.fetchPage.initiate({ payload: { pageUri } }));
  const select = Aapi.endpoints.fetchPage.select(call.requestId);
  await new Promise<void>((resolve, reject) => {
    const stop = store.subscribe(() => {
      const { isSuccess, isError } = select(store.getState());
      if (isSuccess || isError) {
        stop();
        (isSuccess ? resolve : reject)();
      }
    });
  });
  call.reset();
}

Object.assign(globalThis, { fetchThroughApp });
