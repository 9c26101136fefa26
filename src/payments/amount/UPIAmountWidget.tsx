import type { RefObject } from 'react';
import type { BankStatusType } from '@/network/wire/dataSync';
import type { FailedTxnResponseContext, SendMoneyMode } from '@/network/wire/payment';
import type { AmountWidgetData } from '@/network/wire/widget';
import type { PayeeForRanking } from '../accounts/ranking';

export interface AmountWidgetProps {
  widgetData: AmountWidgetData;
  /** The app ranks the accounts itself. Otherwise card and button do what the server's page says. */
  isNewFlow?: boolean;
  mode?: SendMoneyMode;
  payeeDetails?: PayeeForRanking | null;
  /** How the payee's bank fares; read at the moment of a tap. */
  dynamicPayeeDetails?: RefObject<{ bankStatus?: BankStatusType } | undefined>;
  paymentAddress?: string;
  upiRequestId?: string;
  failedTxnResponseContext?: FailedTxnResponseContext;
  focusAmountField?: boolean;
}

/** Where an amount is typed, with a note, the account that pays and the button that pays. */
export function UPIAmountWidget(_props: AmountWidgetProps) {
  return null;
}
