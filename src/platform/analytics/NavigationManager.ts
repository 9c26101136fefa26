import { CustomCrashlyticsLogger } from './CustomCrashlyticsLogger';
import { recordNRBreadCrumb } from './newRelic';

/** Where the user is, as every event tells it. */
export interface NavigationContext {
  /** Name and id of the page before the current one. */
  ppn: string;
  ppgid: string;
  /** Impression id of the current page. */
  iid: string;
  /** Names of all pages shown since the app started, oldest first. */
  breadCrumbs: string;
}

interface ShownPage {
  pn: string;
  pgid: string;
  baseImpressionId: string;
}

let currentPage = { pn: '', pgid: '' };
let context: NavigationContext = { ppn: '', ppgid: '', iid: '', breadCrumbs: '' };

export const NavigationManager = {
  /** Called each time a page is shown, also when the user comes back to it. */
  setNavigationContext({ pn, pgid, baseImpressionId }: ShownPage): void {
    context = {
      ppn: currentPage.pn,
      ppgid: currentPage.pgid,
      iid: baseImpressionId,
      breadCrumbs: context.breadCrumbs ? `${context.breadCrumbs} | ${pn}` : pn,
    };
    currentPage = { pn, pgid };
    CustomCrashlyticsLogger.insertBreadcrumbs(pn);
    recordNRBreadCrumb(pn);
  },
  getNavigationContext: (): NavigationContext => ({ ...context }),
};
