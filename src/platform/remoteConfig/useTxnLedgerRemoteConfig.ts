import { parseOr } from '@/platform/json/parseOr';
import { DefaultTxnLedgerConfig, type TxnLedgerConfig } from './defaults';
import { useRemoteConfig } from './useRemoteConfig';

export function useTxnLedgerRemoteConfig(): TxnLedgerConfig {
  const config = useRemoteConfig();
  return parseOr(config?.transaction_ledger_config?.asString(), DefaultTxnLedgerConfig);
}
