import { useEffect, useState } from 'react';
import { useDispatch } from 'react-redux';
import { SIM_CARD_EVENT } from '@/native/contracts/DeviceModule';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';
import { updateSimSlotInfo } from './DeviceInfoSlice';
import { FormatSimCardInfo } from './FormatSimCardInfo';
import { SimBindingUtil } from './SimBindingUtil';
import { SIMStates } from './SIMStates';

/** Whether the SIM card just reported is usable. */
const usableStates = new Map<string, boolean>([
  [SIMStates.LOADED, true],
  [SIMStates.READY, true],
  [SIMStates.ABSENT, false],
  [SIMStates.NOT_READY, false],
  [SIMStates.IMSI, false],
]);

/** Whether the phone holds a SIM card. Keeps the stored SIM data in step with each change. */
export function useSIMStateDetector(): boolean {
  const [isPresent, setIsPresent] = useState(true);
  const dispatch = useDispatch();

  useEffect(() => {
    let latestRead = 0;

    const readSims = async (isUsable: boolean) => {
      latestRead += 1;
      const read = latestRead;
      const sims = await SimBindingUtil.fetchSimCards();
      // A slow read must not undo what a newer one found, nor act for a closed view.
      if (read !== latestRead) {
        return;
      }
      dispatch(updateSimSlotInfo(FormatSimCardInfo(sims)));
      if (!isUsable && sims.length === 0) {
        setIsPresent(false);
      }
    };

    const stop = onNativeEvent<string>('DeviceModule', SIM_CARD_EVENT, (state) => {
      const isUsable = usableStates.get(state);
      if (isUsable === undefined) {
        return;
      }
      if (isUsable) {
        setIsPresent(true);
      }
      void readSims(isUsable);
    });
    // Never stopped: other views listen to the same changes.
    unawaited(() => nativeModule('DeviceModule').startListeningForSimCardChanges());
    return () => {
      stop();
      latestRead += 1;
    };
  }, [dispatch]);

  return isPresent;
}
