import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { goBack } from '@/navigation/navigationService';
import { useGetBlobDataMutation } from '@/network/client/Aapi';
import type { ActionResponse, ActionResponseContext } from '@/network/wire/answer';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { useIsMounted } from '@/platform/ui/useIsMounted';
import { downloadBlobAsPdf } from '@/serverPages/sharing/downloadBlobAsPdf';
import { watchForReset } from '@/session/session';

/**
 * Downloads the document that an answer names, once for each answer, and saves it on the phone.
 * Returns whether this is still running. It continues after the page has been closed.
 */
export function useStatementDownload(answer: ActionResponse | undefined): boolean {
  const [fetchBytes] = useGetBlobDataMutation();
  const isPageInFront = useIsPageInFront();
  const taken = useRef<Statement>(undefined);
  const [finished, setFinished] = useState<Statement>();
  const statement = statementIn(answer);

  const download = useEffectEvent(async ({ api, showToast }: Statement) => {
    const hasUserLeft = watchForReset();
    const { url, method, postRequestBody } = api ?? {};
    const { data } = await fetchBytes({ url, method, payload: postRequestBody ?? {} });
    if (hasUserLeft()) {
      return;
    }
    const isSaved = isFile(data) && (await downloadBlobAsPdf(data, `kv_transactions_${now()}`));
    if (hasUserLeft()) {
      return;
    }
    if (!isSaved) {
      dispatch(triggerSnack({ message: 'Download error', snackbarType: 'ERROR', duration: 3000 }));
    } else if (showToast) {
      if (isPageInFront()) {
        goBack();
      }
      const message = 'Download complete';
      dispatch(triggerSnack({ message, snackbarType: 'SUCCESS', duration: 2000 }));
    }
  });

  useEffect(() => {
    if (statement && taken.current !== statement) {
      taken.current = statement;
      unawaited(() => download(statement).finally(() => setFinished(statement)));
    }
  }, [statement]);

  return statement !== undefined && finished !== statement;
}

type Statement = ActionResponseContext<'OCTET_STREAM_DOWNLOAD_RESPONSE_PAGE_CLOSE'>;

function statementIn(answer: ActionResponse | undefined): Statement | undefined {
  const context = answer?.actionResponseContext;
  return context?.type === 'OCTET_STREAM_DOWNLOAD_RESPONSE_PAGE_CLOSE' && context.api
    ? context
    : undefined;
}

/** If the server has no document, its answer is empty or has another type. */
function isFile(data: unknown): data is ArrayBuffer {
  return data instanceof ArrayBuffer && data.byteLength > 0;
}

/**
 * Returns a function that tells whether the page is still in front. If the page has been closed and
 * opened again, the navigator reports it as focused, so this also checks that it is mounted.
 */
function useIsPageInFront(): () => boolean {
  const navigation = use(NavigationContext);
  const isMounted = useIsMounted();
  return () => isMounted() && navigation?.isFocused() !== false;
}
