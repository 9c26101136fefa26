import { DefaultTxnLedgerConfig, type TxnLedgerConfig } from './defaults';
import { useRemoteConfig } from './useRemoteConfig';

import { parseOr } from '@/platform/json/parseOr';

export function useTxnLedgerRemoteConfig(): TxnLedgerConfig {
  const config = useRemoteConfig();
  return parseOr(config?.transaction_ledger_config?.asString(), DefaultTxnLedgerConfig);
}
