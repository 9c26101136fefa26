import { services } from '@/platform/services/services';

services.register('getTransactionByVpaORMobileNumber', async (vpa, mobile) => {
  const { TransactionRepository } = await import('./TransactionRepository');
  return TransactionRepository.getTransactionByVpaORMobileNumber(vpa, mobile);
});
