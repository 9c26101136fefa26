import { dataSyncWriters } from '@/db/dataSync';
import { services } from '@/platform/services/services';
import { writeLedgerAnswer } from './ledgerWrite';

dataSyncWriters.register('KVUPI__TRANSACTION', writeLedgerAnswer);

services.register('getTransactionByVpaORMobileNumber', async (vpa, mobile) => {
  const { TransactionRepository } = await import('./TransactionRepository');
  return TransactionRepository.getTransactionByVpaORMobileNumber(vpa, mobile);
});
services.register('setP2PLedgerState', async () => {
  const { setP2PLedgerState } = await import('./payeeLedger');
  await setP2PLedgerState();
});
