import { useEffect, useState } from 'react';
import { useActionHandler } from '@/actions/useActionHandler';
import { dataSyncRequestAction } from '@/history/ledgerRequests';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import { MobileToVpaDataStore } from '@/payees/MobileToVpaDataStore';
import { PayeeDetailsDataStore } from '@/payees/PayeeDetailsDataStore';
import { useRecentPayeesConfig } from '@/payees/RecentPayeesSlice';
import { unawaited } from '@/platform/async';
import { StoreLine, StoreSection } from './StoreSection';

const MEERA = 'meera@kavora';
const NUMBER = '9876500001';

export function PayeesSection() {
  const { handler, dataSyncResponses } = useActionHandler();
  const recentPayees = [...(useRecentPayeesConfig()?.values() ?? [])].reverse();
  const [asked, setAsked] = useState<{ describe: () => Promise<string> }>();
  const [description, setDescription] = useState('nobody');

  useEffect(() => {
    let isOutdated = false;
    void asked?.describe().then((text) => {
      if (!isOutdated) {
        setDescription(text);
      }
    });
    return () => {
      isOutdated = true;
    };
  }, [asked, dataSyncResponses]);

  async function ask(due: Promise<DataSyncRequest[]>, describe: () => Promise<string>) {
    const requests = await due;
    setAsked({ describe });
    if (requests.length > 0) {
      await handler(dataSyncRequestAction, undefined, requests);
    }
  }

  const askForMeera = () =>
    ask(PayeeDetailsDataStore.prepareDataSyncRequests(MEERA, true), () => describePayee(MEERA));
  const askForNumber = () =>
    ask(MobileToVpaDataStore.mobileToVpaDataSyncRequest(NUMBER, true), describeNumber);

  return (
    <StoreSection
      title="Payees"
      buttons={{
        'Ask for Meera': () => unawaited(askForMeera),
        'Meera was paid': () => unawaited(() => PayeeDetailsDataStore.updateLastUsedAt(MEERA)),
        [`Ask for ${NUMBER}`]: () => unawaited(askForNumber),
      }}
    >
      <StoreLine>Asked for: {description}</StoreLine>
      <StoreLine>Recent payees: {recentPayees.length === 0 && 'none'}</StoreLine>
      {recentPayees.map(({ vpa, name, contactName }) => (
        <StoreLine key={vpa}>
          {contactName ?? name}, {vpa}
        </StoreLine>
      ))}
    </StoreSection>
  );
}

async function describePayee(vpa: string): Promise<string> {
  const { staticData, dynamicData } = await PayeeDetailsDataStore.readPayeeDetailsCombined(vpa);
  const known = [staticData?.name, vpa, dynamicData?.bankStatusType].filter(Boolean);
  return staticData || dynamicData ? known.join(', ') : `${vpa}, nothing known`;
}

async function describeNumber(): Promise<string> {
  const entry = await MobileToVpaDataStore.readVpaForMobile(NUMBER);
  return `${NUMBER}, ${entry?.vpa ?? 'nothing known'}`;
}
