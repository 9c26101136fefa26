import { pathOf, receiptPaths, type RouteDescriptor } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';

/** What an app that was opened for a payment does with a page before the user has unlocked it. */
export type PageAccess =
  /** The page carries out a payment: nothing may close it. */
  | 'KEPT'
  /** It is another page of the payment, or shows nothing of the user. */
  | 'SHOWN'
  | 'HIDDEN';

/** A page that this function doesn't know is hidden. */
export function accessBeforeCheck({ name, params }: RouteDescriptor): PageAccess {
  const page = (params ?? {}) as Partial<PageRouteParams>;
  switch (name) {
    case Routes.UPIRoute:
      // The same screen redeems rewards and approves regular payments.
      return ['REWARDS', 'AUTOPAY'].includes(page.transactionMode ?? '') ? 'HIDDEN' : 'KEPT';
    case Routes.AmountInput:
    case Routes.AmountInputV2:
    case Routes.ChooseToPay:
    case Routes.BuisnessDeclineBottomSheet:
    case Routes.ClientBottomSheet:
    // These two lie over a page of the payment. Where their buttons lead is judged by itself.
    case Routes.Nudge:
    case Routes.ErrorScreen:
      return 'SHOWN';
    case Routes.Home:
      return shownPaths.includes(pathOf(page.url ?? '')) ||
        waitsForPayment(page) ||
        // The app that has asked for the payment is still to hear how it ended.
        page.intentCloseData !== undefined
        ? 'SHOWN'
        : 'HIDDEN';
    default:
      return 'HIDDEN';
  }
}

const shownPaths = [...receiptPaths, '/login'];

function waitsForPayment({ requestContext }: Partial<PageRouteParams>): boolean {
  const { pollingType } = (requestContext?.pollingContext ?? {}) as { pollingType?: string };
  return pollingType === 'TRANSACTION' || pollingType === 'BILLS_ORDER';
}

/**
 * The pages that open again once the user has unlocked the app. A payment that had begun is over with
 * its screen; one that has still to begin is on top.
 */
export const pagesToReopen = (routes: readonly RouteDescriptor[]): RouteDescriptor[] =>
  routes
    .filter(({ name }, index) => name !== Routes.UPIRoute || index === routes.length - 1)
    .map(({ name, key, params }) => ({ name, key, params }));
