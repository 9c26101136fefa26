import { sameText } from '@/platform/text/sameText';

/** Forms of a converted body, as the header "x-decx-type" names them. */
export const ENC_TYPE = sameText('SYM_DECXTKE');
