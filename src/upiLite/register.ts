import { services } from '@/platform/services/services';
import { watchForReset } from '@/session/session';

const deviceSync = () => import('./deviceSync');

services.register('handleUPILiteTasks', async () => (await deviceSync()).handleUPILiteTasks());
services.register('checkNPCIKeyUpdate', async () => (await deviceSync()).checkNPCIKeyUpdate());
services.register('updateUPILiteDetails', async () => (await deviceSync()).updateUPILiteDetails());
services.register('updateBoundState', async () => (await deviceSync()).updateBoundState());
services.register('updateCLAndSendBalanceFromHeader', async (arpc) =>
  (await deviceSync()).updateCLAndSendBalanceFromHeader(arpc),
);
services.register('updateStateAndSendBalance', async (step) =>
  (await deviceSync()).updateStateAndSendBalance(step),
);

const serverSteps = [
  'getCredBlockForRegister',
  'handleRegisterClAndPostExecutionAction',
  'handleClSyncAndPostExecutionAction',
  'handleUPILiteDeregisterAndPostExecution',
] as const;

for (const name of serverSteps) {
  services.register(name, async (step) => {
    const hasUserLeft = watchForReset();
    const steps = await import('./serverSteps');
    if (!hasUserLeft()) {
      await steps[name](step);
    }
  });
}
