import { pathOf, receiptPaths, type RouteDescriptor } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';

/** What happens to a page while the app is open for a payment, but not unlocked yet. */
export type PageAccess =
  /** The page is making a payment, so nothing may close it. */
  | 'KEPT'
  /** The page belongs to a payment, or shows no data of the user. */
  | 'SHOWN'
  /** The page can't be seen, and the user has to unlock the app as soon as it opens. */
  | 'HIDDEN';

/** Pages that this function doesn't know are hidden. */
export function accessBeforeCheck({ name, params }: RouteDescriptor): PageAccess {
  const page = (params ?? {}) as Partial<PageRouteParams>;
  switch (name) {
    case Routes.UPIRoute:
      // This screen also redeems rewards and approves regular payments.
      return ['REWARDS', 'AUTOPAY'].includes(page.transactionMode ?? '') ? 'HIDDEN' : 'KEPT';
    case Routes.AmountInput:
    case Routes.AmountInputV2:
    case Routes.ChooseToPay:
    case Routes.BuisnessDeclineBottomSheet:
    case Routes.ClientBottomSheet:
    // These two cover a page of the payment. If a button on them opens another page, that page is
    // judged separately.
    case Routes.Nudge:
    case Routes.ErrorScreen:
      return 'SHOWN';
    case Routes.Home:
      return shownPaths.includes(pathOf(page.url ?? '')) ||
        waitsForPayment(page) ||
        // This page shows the result of a payment, and still has to return it to the other app.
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
 * Returns the pages that open again after the user has unlocked the app. The screen of a payment
 * only opens again if it was on top, because that payment has not begun yet. A payment that had
 * begun ended when its screen was closed.
 */
export const pagesToReopen = (routes: readonly RouteDescriptor[]): RouteDescriptor[] =>
  routes
    .filter(({ name }, index) => name !== Routes.UPIRoute || index === routes.length - 1)
    .map(({ name, key, params }) => ({ name, key, params }));
