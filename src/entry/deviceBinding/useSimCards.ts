import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { selectDevice, updateSimSlotInfo } from '@/platform/device/DeviceInfoSlice';
import { FormatSimCardInfo, SimBindingUtil, type SimCardData } from '@/platform/device/simCards';
import { dispatch } from '@/platform/storeRef';

/**
 * Returns the phone's SIM cards, or `undefined` until they are known. If none are in the state, the
 * phone is asked again, because the user may have granted the permission only after the last time.
 */
export function useSimCards(): SimCardData | undefined {
  const simCardData = useSelector(
    (state: Parameters<typeof selectDevice>[0]) => selectDevice(state).simCardData,
  );
  const [isAsked, setIsAsked] = useState(false);
  const isKnown = isAsked || Boolean(simCardData?.SIMSlotInfo.length);

  useEffect(() => {
    if (isKnown) {
      return undefined;
    }
    let isOutdated = false;
    void SimBindingUtil.fetchSimCards().then((sims) => {
      if (!isOutdated) {
        dispatch(updateSimSlotInfo(FormatSimCardInfo(sims)));
        setIsAsked(true);
      }
    });
    return () => {
      isOutdated = true;
    };
  }, [isKnown]);

  return isKnown ? simCardData : undefined;
}
