import { services } from '@/platform/services/services';
import { watchForReset } from '@/session/session';

const deviceSync = () => import('./deviceSync');

const ownSteps = [
  'handleUPILiteTasks',
  'checkNPCIKeyUpdate',
  'updateUPILiteDetails',
  'updateBoundState',
] as const;

for (const name of ownSteps) {
  services.register(name, async () => (await deviceSync())[name]());
}
services.register('updateCLAndSendBalanceFromHeader', async (arpc) =>
  (await deviceSync()).updateCLAndSendBalanceFromHeader(arpc),
);

const serverSteps = [
  'getCredBlockForRegister',
  'updateStateAndSendBalance',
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
