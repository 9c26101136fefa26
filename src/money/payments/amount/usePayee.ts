import { useNavigation, type NavigationProp } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';
import { GetDataSyncRequestStates } from '@/db/syncedEntries';
import type { BankStatusType } from '@/network/wire/dataSync';
import type { PageRouteParams, RefreshType } from '@/network/wire/pageRoute';
import type { PayeeStaticDetails } from '@/people/payees/PayeeStaticDetails';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { checkIfRiskyMcc, P2P_MCC } from '@/serverPages/pages/fetch/payeeRules';
import { usePageFetch, type PageFetch } from '@/serverPages/pages/fetch/usePageFetch';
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
  type BankRecord,
  type PayeeAnswer,
  type ShownPayee,
} from './payeeOnPage';
import { reportPayment } from './paymentEvents';

interface PayeeAndPage extends ShownPayee {
  /** How the payee's bank fares, for who needs to know at the moment of a tap. */
  bank: RefObject<{ bankStatus?: BankStatusType }>;
  /** What the server says beside the payee. */
  pageFetch: PageFetch;
}

/** Whom an amount page shows: at once what the payment names, then what phone and server know. */
export function usePayee(payment: PaymentOnPage, params: PageRouteParams): PayeeAndPage {
  const { payee, context } = payment;
  const pageFetch = useServerPage(payment, params);
  // The app never requests a record of who a bill is paid to, so there is none to wait for.
  const isRisky = useSetting(
    () => context.mode !== 'BILLS' && checkIfRiskyMcc(payee.mcc || P2P_MCC),
  );
  const kept = useKeptRecords(payee, isRisky);

  const shown = payeeOnPage({
    payee,
    mode: context.mode,
    isRisky,
    cached: kept.details,
    answer: useNewestAnswer(pageFetch, 'KVUPI__PAYEE_DETAILS_STATIC'),
  });
  const bankStatus = bankOfPayee(
    kept.bank,
    useNewestAnswer(pageFetch, 'KVUPI__PAYEE_DETAILS_DYNAMIC'),
  );
  const bank = useRef<{ bankStatus?: BankStatusType }>({});
  useEffect(() => {
    bank.current = { bankStatus };
  }, [bankStatus]);

  return { ...shown, bank, pageFetch };
}

function useNewestAnswer<Answer extends PayeeAnswer>(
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

interface KeptRecords {
  details?: PayeeStaticDetails;
  bank?: BankRecord;
}

/** What the phone has kept of the payee. */
function useKeptRecords(payee: PayeeOnPage, isRisky: boolean): KeptRecords {
  const [kept, setKept] = useState<KeptRecords>({});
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
    const take = (found: KeptRecords) => {
      if (isWanted) {
        setKept((others) => ({ ...others, ...found }));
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

  return kept;
}

/** The server's page is never drawn: it brings the payee's records, and nudges. */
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
  // What was under way when the connection was lost may never be answered.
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
