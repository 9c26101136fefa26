import { goBack } from '@/navigation/navigationService';
import { Aapi } from '@/network/client/Aapi';
import type { ActionTypes } from '@/network/vocabulary/ActionTypes';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { dispatch } from '@/platform/store/storeRef';
import type { ActionCase } from './ActionRun';
import { openPageForView } from './navigationActionHandler';

/** What moves the user between pages. */
export const navigationCases = {
  NAVIGATION: ({ action, options }) => openPageForView(action, options),

  CLIENT_CLOSE_PAGE: () => goBack(),
  KV__CLOSE_WEBVIEW: () => goBack(),
  CARD_DETAILS_FETCHED_SUCCESSFULL: () => goBack(),

  /** Only the middlewares see the answer: the page on screen stays as it is. */
  REFRESH: ({ view: { navigation } }) => {
    const top = navigation?.getState()?.routes.at(-1);
    const { url: pageUri } = (top?.params ?? {}) as Partial<PageRouteParams>;
    if (pageUri) {
      void dispatch(Aapi.endpoints.fetchPage.initiate({ payload: { pageUri } }, { track: false }));
    }
  },
} satisfies Partial<Record<ActionTypes, ActionCase>>;
