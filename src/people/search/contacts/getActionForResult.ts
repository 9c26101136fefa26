/*
 * Turns a chosen contact into the action to run. The contact's type picks both the provider that
 * supplies the action and the function that builds its parameters. These functions share helpers
 * that name a payee by number or complete the request for recharge plans. The result is a copy
 * with new parameters, so the provider's own action stays unchanged for the next choice.
 */
import type { Action, ActionParams } from '@/network/wire/action';
import type { SearchDataProviderType, SearchWidgetData } from '@/network/wire/search';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { tenDigitsOf } from '@/platform/text/numbers';
import type { ContactDetails } from './ContactDetails';
import { findDataProviderByType, NEW_NUMBER } from './contactList';

/**
 * Returns the action that choosing a contact runs, or undefined if the contact's provider has none.
 * If it starts a payment, the time that the payment takes is measured from here.
 */
export function getActionForResult(
  contact: ContactDetails,
  providers: SearchWidgetData['dataProviders'],
): Action | undefined {
  const type = contact.type ?? 'LOCAL';
  const provider = findDataProviderByType(providers, type);
  const isFromPage = type === 'PRE_FETCHED' || type === 'CLIENT_CONTACT_PREFETCHED';
  // Only a prefetched card may bring its own action, and it goes before the provider's. The
  // provider still has to be on the page, or nothing runs.
  const action = (isFromPage && contact.action) || provider?.searchAction;
  if (!provider || !action) {
    return undefined;
  }
  const params = (paramsByProvider[type] ?? paramsOfContact)(contact, action);
  if (isFromPage || opensAmountPage(action)) {
    // A prefetched card is timed as "PRE_FETCHED" whatever it opens. For others the mode comes
    // from the finished parameters, so this has to follow their construction.
    const mode = isFromPage ? 'PRE_FETCHED' : (params.requestContext?.mode as string | undefined);
    TimeTracker.getInstance().initializeEvent(TrackerEventNames.TRANSACTION, { mode });
  }
  return { ...action, params };
}

type BuildParams = (contact: ContactDetails, action: Action) => ActionParams;

/**
 * Serves local contacts and each type without an entry in `paramsByProvider`. For plans and
 * payments the action's other parameters are dropped, and only a third kind of action keeps them.
 */
const paramsOfContact: BuildParams = (contact, action) => {
  if (opensRechargePlans(action)) {
    return rechargeParams(contact, action);
  }
  const mobileNumber = numberOf(contact);
  return opensAmountPage(action)
    ? { requestContext: payeeByNumber(contact, 'CONTACT'), mobileNumber }
    : { ...action.params, mode: 'CONTACT', paymentAddress: mobileNumber, mobileNumber };
};

const paramsByProvider: { readonly [Type in SearchDataProviderType]?: BuildParams } = {
  PRE_FETCHED: (contact, action) =>
    opensRechargePlans(action)
      ? rechargeParams(contact, action)
      : { ...withPayee(contact, action), mode: 'PRE_FETCHED' },

  CLIENT_CONTACT_PREFETCHED: (contact, action) => {
    const params = withPayee(contact, action);
    // The mode comes after the spread so that it wins: a card with the mode "VPA" is sent as
    // "CONTACT", while its payment address stays.
    const requestContext = { ...params?.requestContext, mode: 'CONTACT' };
    return { ...params, mode: 'PRE_FETCHED', requestContext };
  },

  SERVER: (contact, action) =>
    opensAmountPage(action)
      ? { requestContext: contact.requestContext ?? payeeByNumber(contact, 'MOBILE_NUMBER') }
      : {
          ...action.params,
          // The fetch of the plans sends only the request context, so that has to name the contact.
          ...(opensRechargePlans(action) && rechargeParams(contact, action)),
          mode: 'MOBILE_NUMBER',
          paymentAddress: numberOf(contact),
        },
};

/** Adds the payee to the action of the search. A card's own action already names its payee. */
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

/**
 * Keeps the rest of the request, such as the circle, and adds the contact. A blank name and the
 * placeholder for a new number, in upper or lower case, both become null, so that neither is sent
 * as a person's name.
 */
function rechargeParams(contact: ContactDetails, { params }: Action): ActionParams {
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

/**
 * Falls back to the written text without its first "+91" if there are no ten digits to take: "+44
 * 7911 123456" stays as it is, and a missing number becomes an empty text.
 */
const numberOf = ({ number = '' }: ContactDetails) =>
  tenDigitsOf(number) ?? number.replace('+91', '').trim();
