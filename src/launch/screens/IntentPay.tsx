import { useEffect, useEffectEvent } from 'react';
import { useActionHandler } from '@/actions/useActionHandler';
import { handleHardwareBackPress } from '@/navigation/handleHardwareBackPress';
import { onBackKey } from '@/navigation/onBackKey';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { EntrySpinner } from './EntrySpinner';

interface Props {
  route: { params?: Partial<PageRouteParams> };
}

/** Leads a payment that another app asked for to its page, in place of all that was open. */
export function IntentPay({ route: { params } }: Props) {
  const { handler } = useActionHandler();
  const open = useEffectEvent(() => {
    if (params?.url) {
      const { url, requestParams = {} } = params;
      void handler(
        {
          url,
          type: 'NAVIGATION',
          loginType: 'LOGIN_NOT_REQUIRED',
          tracking: {},
          params: requestParams,
        },
        { mode: 'clear' },
      );
    }
  });
  useEffect(() => {
    const stop = onBackKey(() => {
      handleHardwareBackPress('IntentPay');
      return true;
    });
    open();
    return stop;
  }, []);
  return <EntrySpinner />;
}
