import type { ActionSource } from '../answers/sources.ts';

/** Tells the app where to download the statement of the chosen days. */
export const downloadStatement: ActionSource = {
  open: true,
  answer: ({ params: { file, stay, fromSelected: from, toSelected: to } }) => ({
    actionSuccess: true,
    actionResponseContext: {
      type: 'OCTET_STREAM_DOWNLOAD_RESPONSE_PAGE_CLOSE',
      showToast: stay !== true,
      api: {
        url: 'api/qzt/1/dev/statement',
        method: 'POST',
        postRequestBody: { file, from, to },
      },
    },
  }),
};
