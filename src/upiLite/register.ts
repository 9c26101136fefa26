import { services } from '@/platform/services/services';
import { watchForReset } from '@/session/session';

services.register('handleUPILiteTasks', async () =>
  (await import('./deviceSync')).handleUPILiteTasks(),
);
services.register('checkNPCIKeyUpdate', async () =>
  (await import('./deviceSync')).checkNPCIKeyUpdate(),
);
services.register('updateUPILiteDetails', async () =>
  (await import('./deviceSync')).updateUPILiteDetails(),
);
services.register('updateCLAndSendBalanceFromHeader', async (arpc) =>
  (await import('./deviceSync')).updateCLAndSendBalanceFromHeader(arpc),
);
services.register('updateBoundState', async () =>
  (await import('./deviceSync')).updateBoundState(),
);
services.register('updateStateAndSendBalance', async (step) =>
  (await import('./deviceSync')).updateStateAndSendBalance(step),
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
