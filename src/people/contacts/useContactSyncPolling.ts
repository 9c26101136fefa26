import { useEffect, useEffectEvent, useReducer, useState } from 'react';
import { nativeModule } from '@/native/nativeModule';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import { unawaited } from '@/platform/async';
import { useAppState } from '@/platform/system/useAppState';
import { useActionHandler, type ActionHandler } from '@/serverPages/actions/useActionHandler';
import { dataSyncRequestAction } from '@/serverPages/pages/fetch/ledgerRequests';
import { getSession, watchForReset } from '@/session/session';
import { beginContactSync, contactSyncReducer, type ContactSyncEvent } from './contactSyncRules';
import {
  fetchSteps,
  isFetchForced,
  noteAnswer,
  triggerContactEvent,
  whenContactsAreCopied,
} from './contactSyncSteps';
import { useContactRepository } from './useContactRepository';

/**
 * Finds the contacts of the phone who can be invited. The phone first copies its contacts into a
 * table, where the people in the server's last list are marked. If that list is old, or the phone
 * book has changed, the server is asked again.
 */
export function useContactSyncPolling(autoStart = false) {
  const [sync, report] = useReducer(contactSyncReducer, autoStart, beginContactSync);
  const { isPolling, step, whitelistedContacts, hasFailed, syncError } = sync;

  function startPolling(): void {
    triggerContactEvent('POLLING_STARTED');
    report({ type: 'POLL_STARTED' });
  }
  function stopPolling(): void {
    triggerContactEvent('POLLING_STOPPED');
    report({ type: 'POLL_STOPPED' });
  }
  const fetchWhitelistedContacts = () => report({ type: 'FETCH_STARTED' });

  // The state has to change in the same render in which polling may start. Otherwise, an empty list
  // would flash up.
  const [hasStartedItself, setHasStartedItself] = useState(autoStart);
  if (autoStart && !hasStartedItself) {
    setHasStartedItself(true);
    report({ type: 'POLL_STARTED' });
  }
  useEffect(() => {
    if (hasStartedItself) {
      unawaited(nativeModule('ContactsModule').syncContacts);
      triggerContactEvent('POLLING_STARTED');
    }
  }, [hasStartedItself]);

  const endPolling = useEffectEvent(() => {
    stopPolling();
    fetchWhitelistedContacts();
  });
  useEffect(() => (isPolling ? whenContactsAreCopied(() => endPolling()) : undefined), [isPolling]);
  useEffect(() => () => triggerContactEvent('POLLING_STOPPED'), []);

  const { isAppFocused } = useAppState();
  useEffect(() => {
    if (isAppFocused && isFetchForced()) {
      report({ type: 'FETCH_STARTED' });
    }
  }, [isAppFocused]);

  const { askServer, hasCallFailed } = useWhitelistCall();
  const sources = { ...useContactRepository(), askServer };
  const takeStep = useEffectEvent(() => (step === 'IDLE' ? undefined : fetchSteps[step](sources)));
  const endStep = useEffectEvent((event: ContactSyncEvent) => {
    if (event.type === 'READ' && event.contacts.length > 0) {
      stopPolling();
    }
    noteAnswer(event);
    report(event);
  });
  useEffect(() => {
    const wasReset = watchForReset();
    let isOpen = true;
    void takeStep()?.then((event) => {
      if (isOpen) {
        endStep(wasReset() ? { type: 'DROPPED' } : event);
      }
    });
    return () => {
      isOpen = false;
    };
  }, [step]);

  return {
    whitelistedContacts,
    isPolling,
    isLoading: isPolling || step !== 'IDLE',
    isError: hasFailed || hasCallFailed,
    syncError,
    startPolling,
    stopPolling,
    fetchWhitelistedContacts,
  };
}

type CallState = ActionHandler['actionState'];

/** Asks the server who can be invited. */
function useWhitelistCall() {
  const { handler, actionState } = useActionHandler();
  const [tell, setTell] = useState<(ended: CallState) => void>();

  async function askServer(): Promise<CallState> {
    // Without a network, no call is made. The state of the last call must not be taken for a
    // result.
    actionState.reset();
    await handler(dataSyncRequestAction, undefined, [whitelistRequest()]);
    return new Promise((resolve) => setTell(() => resolve));
  }

  const { isLoading, isError } = actionState;
  const end = useEffectEvent(() => tell?.(actionState));
  useEffect(() => {
    if (!isLoading) {
      end();
    }
  }, [tell, isLoading]);

  return { askServer, hasCallFailed: isError };
}

const whitelistRequest = (): DataSyncRequest => ({
  type: 'KVCBC__WHITELISTED_CONTACTS',
  phoneNo: getSession()?.mobileNumber ?? '',
});
