import type { Action, ActionParams } from '@/network/wire/action';
import type { SearchDataProviderType, SearchWidgetData } from '@/network/wire/search';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { tenDigitsOf } from '@/platform/text/numbers';
import type { ContactDetails } from './ContactDetails';
import { findDataProviderByType, NEW_NUMBER } from './contactList';

/**
 * What choosing a contact does; nothing where no source of their kind says so. The time that their
 * payment takes counts from here.
 */
export function getActionForResult(
  contact: ContactDetails,
  providers: SearchWidgetData['dataProviders'],
): Action | undefined {
  const type = contact.type ?? 'LOCAL';
  const provider = findDataProviderByType(providers, type);
  const isOfPage = type === 'PRE_FETCHED' || type === 'CLIENT_CONTACT_PREFETCHED';
  const action = (isOfPage && contact.action) || provider?.searchAction;
  if (!provider || !action) {
    return undefined;
  }
  const params = (paramsBySource[type] ?? ofContact)(contact, action);
  if (isOfPage || opensAmountPage(action)) {
    const mode = isOfPage ? 'PRE_FETCHED' : (params.requestContext?.mode as string | undefined);
    TimeTracker.getInstance().initializeEvent(TrackerEventNames.TRANSACTION, { mode });
  }
  return { ...action, params };
}

type ParamsOf = (contact: ContactDetails, action: Action) => ActionParams;

const ofContact: ParamsOf = (contact, action) => {
  if (opensRechargePlans(action)) {
    return toRecharge(contact, action);
  }
  const mobileNumber = numberOf(contact);
  return opensAmountPage(action)
    ? { requestContext: payeeByNumber(contact, 'CONTACT'), mobileNumber }
    : { ...action.params, mode: 'CONTACT', paymentAddress: mobileNumber, mobileNumber };
};

const paramsBySource: { readonly [Type in SearchDataProviderType]?: ParamsOf } = {
  PRE_FETCHED: (contact, action) =>
    opensRechargePlans(action)
      ? toRecharge(contact, action)
      : { ...withPayee(contact, action), mode: 'PRE_FETCHED' },

  CLIENT_CONTACT_PREFETCHED: (contact, action) => {
    const params = withPayee(contact, action);
    const requestContext = { ...params?.requestContext, mode: 'CONTACT' };
    return { ...params, mode: 'PRE_FETCHED', requestContext };
  },

  SERVER: (contact, action) =>
    opensAmountPage(action)
      ? { requestContext: contact.requestContext ?? payeeByNumber(contact, 'MOBILE_NUMBER') }
      : {
          ...action.params,
          // Only this goes with the fetch of the plans: without it they would be nobody's.
          ...(opensRechargePlans(action) && toRecharge(contact, action)),
          mode: 'MOBILE_NUMBER',
          paymentAddress: numberOf(contact),
        },
};

/** A card's own action names its payee. That of the search is for everybody. */
const withPayee = (contact: ContactDetails, action: Action): ActionParams | undefined =>
  contact.action || !opensAmountPage(action)
    ? action.params
    : {
        ...action.params,
        requestContext: contact.requestContext ?? payeeByNumber(contact, 'CONTACT'),
      };

const payeeByNumber = (contact: ContactDetails, mode: 'CONTACT' | 'MOBILE_NUMBER') => ({
  type: 'KVUPI__SEND_MONEY',
  mode,
  paymentAddress: numberOf(contact),
});

function toRecharge(contact: ContactDetails, { params }: Action): ActionParams {
  const name = contact.name?.trim() || null;
  const isNamed = name?.toLowerCase() !== NEW_NUMBER.toLowerCase();
  const mobileNumber = numberOf(contact);
  return {
    requestContext: { ...params?.requestContext, name: isNamed ? name : null, mobileNumber },
  };
}

const opensAmountPage = ({ screenType }: Action) => screenType === 'AmountInputV2';

const opensRechargePlans = ({ params }: Action) =>
  params?.requestContext?.type === 'KVBILLS__RECHARGE_PLAN_PAGE';

const numberOf = ({ number = '' }: ContactDetails) =>
  tenDigitsOf(number) ?? number.replace('+91', '').trim();
