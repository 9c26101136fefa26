import { useIsFocused, useNavigation, type NavigationProp } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';
import { GetDataSyncRequestStates } from '@/db/syncedEntries';
import type { BankStatusType } from '@/network/wire/dataSync';
import type { PageRouteParams, RefreshType } from '@/network/wire/pageRoute';
import type { PayeeStaticDetails } from '@/people/payees/PayeeStaticDetails';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { checkIfRiskyMcc, P2P_MCC } from '@/platform/remoteConfig/merchantCategory';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { usePageFetch, type PageFetch } from '@/serverPages/pages/fetch/usePageFetch';
import { askToCheckPayee } from '../askToCheckPayee';
import type { PayeeOnPage } from './amountPage';
import {
  fetchCachedDataBasedOnMode,
  fetchDynamicBankDataBasedOnMode,
  isPayable,
  payeeRequests,
} from './payeeByMode';
import {
  bankOfPayee,
  newestAnswer,
  payeeOnPage,
  type PaymentOnPage,
  type BankAnswer,
  type BankRecord,
  type DetailsAnswer,
  type ShownPayee,
} from './payeeOnPage';
import { reportPayment } from './paymentEvents';

interface PayeeAndPage extends ShownPayee {
  /** The status of the payee's bank. A ref, because only taps need it. */
  bank: RefObject<{ bankStatus?: BankStatusType }>;
  /** The server's page, which may also bring nudges. */
  pageFetch: PageFetch;
}

/** The payee as the payment names them, completed by what the phone and the server know. */
export function usePayee(payment: PaymentOnPage, params: PageRouteParams): PayeeAndPage {
  const { payee, context } = payment;
  const pageFetch = useServerPage(payment, params);
  // The app never requests details about the payee of a bill, so it must not wait for them.
  const isRisky = useSetting(
    () => context.mode !== 'BILLS' && checkIfRiskyMcc(payee.mcc || P2P_MCC),
  );
  const { details: cached, bank: storedBank } = useStoredRecords(payee, isRisky);
  const answer = useNewestAnswer<DetailsAnswer>(pageFetch, 'KVUPI__PAYEE_DETAILS_STATIC');
  const bankAnswer = useNewestAnswer<BankAnswer>(pageFetch, 'KVUPI__PAYEE_DETAILS_DYNAMIC');

  const shown = payeeOnPage({ payee, mode: context.mode, isRisky, cached, answer });
  useNewAddress(shown.payee);
  const bankStatus = bankOfPayee(storedBank, bankAnswer);
  const bank = useRef<{ bankStatus?: BankStatusType }>({});
  useEffect(() => {
    bank.current = { bankStatus };
  }, [bankStatus]);

  return { ...shown, bank, pageFetch };
}

/**
 * Tells the user if the address of a mobile number changes while they look at it. The phone may have
 * stored the address of the number's last owner.
 */
function useNewAddress({ number, vpa }: PayeeOnPage): void {
  const isInFront = useIsFocused();
  const shown = useRef<string>(undefined);
  useEffect(() => {
    if (number && vpa && isInFront) {
      const address = vpa.toLowerCase();
      if (shown.current && shown.current !== address) {
        askToCheckPayee(true);
      }
      shown.current = address;
    }
  }, [number, vpa, isInFront]);
}

function useNewestAnswer<Answer extends DetailsAnswer | BankAnswer>(
  { dataSyncResponses }: PageFetch,
  type: Answer['type'],
): Answer | undefined {
  const [before, setNewest] = useState<Answer>();
  const newest = newestAnswer(before, dataSyncResponses?.get(type) as Answer | undefined);
  if (newest !== before) {
    setNewest(newest);
  }
  return newest;
}

interface StoredRecords {
  details?: PayeeStaticDetails;
  bank?: BankRecord;
}

/** Reads what the phone has stored about the payee. */
function useStoredRecords(payee: PayeeOnPage, isRisky: boolean): StoredRecords {
  const [stored, setStored] = useState<StoredRecords>({});
  const { vpa, number } = payee;

  const reportFound = useEffectEvent((details?: PayeeStaticDetails) =>
    reportPayment(
      'PAYEE_DETAILS_IN_CACHE',
      { isShownFromCache: details !== undefined || !isRisky },
      ['Relic'],
    ),
  );
  useEffect(() => {
    let isWanted = true;
    const take = (found: StoredRecords) => {
      if (isWanted) {
        setStored((others) => ({ ...others, ...found }));
      }
    };
    void fetchCachedDataBasedOnMode({ vpa, number }).then((details) => {
      take({ details });
      if (isWanted) {
        reportFound(details);
      }
    });
    void fetchDynamicBankDataBasedOnMode({ vpa, number }).then(
      (found) =>
        found &&
        take({
          bank: {
            bankStatus: found.bankStatusType,
            isFresh: !GetDataSyncRequestStates(found).shouldSyncMandatory,
          },
        }),
    );
    return () => {
      isWanted = false;
    };
  }, [vpa, number]);

  return stored;
}

/**
 * Fetches the server's page for its nudges and the payee's details. The page itself is never drawn.
 */
function useServerPage({ payee, context }: PaymentOnPage, params: PageRouteParams): PageFetch {
  const { url, clientRefetchPage = false } = params;
  const pageFetch = usePageFetch();
  const { fetch, page, error } = pageFetch;
  const isOnline = useInternetConnectionStatus();
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  const isOpen = useRef(true);

  const load = useEffectEvent(async (refreshType: RefreshType) => {
    if (!isPayable(payee, context.mode)) {
      return;
    }
    const dataSyncRequests = await payeeRequests(payee);
    if (isOpen.current) {
      addCheckpoint('amt-pg-fetch-init');
      const requestContext = { ...context };
      fetch(url, { requestContext, dataSyncRequests, refreshType, noTimeout: true });
    }
  });

  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const loadMissing = useEffectEvent(() => {
    if (!page) {
      void load('HARD_REFRESH');
    }
  });
  // Calls that were running when the connection was lost may never be answered.
  useEffect(() => loadMissing(), [isOnline]);

  useEffect(() => {
    if (clientRefetchPage) {
      navigation.setParams({ clientRefetchPage: false });
      void load('SOFT_REFRESH');
    }
  }, [clientRefetchPage, navigation]);

  useEffect(() => {
    if (page) {
      addCheckpoint('amt-pg-fetch-success');
    }
  }, [page]);

  useEffect(() => {
    if (error) {
      reportPayment('PAGE_FETCH_ERROR', {}, ['ALL']);
    }
  }, [error]);

  return pageFetch;
}

const addCheckpoint = (name: string) =>
  TimeTracker.getInstance().addCheckpoint(TrackerEventNames.TRANSACTION, name);
