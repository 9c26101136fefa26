import type { PermissionResult } from '@/native/contracts/permissions';
import { systemName } from '@/native/systemName';
import { defineModule } from '../defineModule';

type DialogAnswer = 'granted' | 'denied' | 'limited';
type ByName<Value> = Partial<Record<string, Value>>;

/** Android asks again after the first refusal, iOS never. */
const refusalsUntilBlocked = systemName === 'ios' ? 1 : 2;

export const permissions = defineModule('Permissions', {
  kept: {
    /**
     * Missing: the person has not been asked yet. Whoever uses UPI has allowed the app to read the SIM
     * cards, which it is bound to.
     */
    results: {
      'android.permission.READ_PHONE_STATE': 'granted',
      'android.permission.READ_PHONE_NUMBERS': 'granted',
    } as ByName<PermissionResult>,
    refusals: {} as ByName<number>,
    /** What the person answers when asked; "granted" where nothing is said. */
    answers: {} as ByName<DialogAnswer>,
  },
  calls: (module) => {
    function ask(permission: string): PermissionResult {
      const { results, refusals, answers } = module.state;
      const before = resultOf(permission, results);
      if (before !== 'denied') {
        return before;
      }
      const answer = answers[permission] ?? 'granted';
      const count = answer === 'denied' ? (refusals[permission] ?? 0) + 1 : 0;
      const result = count >= refusalsUntilBlocked ? 'blocked' : answer;
      module.change({
        results: { ...results, [permission]: result },
        refusals: { ...refusals, [permission]: count },
      });
      return result;
    }
    return {
      check: async (permission) => {
        const result = resultOf(permission, module.state.results);
        // Android tells a blocked permission from a denied one only when it is requested.
        return result === 'blocked' && systemName !== 'ios' ? 'denied' : result;
      },
      requestMultiple: async (names) => Object.fromEntries(names.map((name) => [name, ask(name)])),
      requestNotifications: async () => ask('ios.permission.NOTIFICATIONS'),
    };
  },
});

function resultOf(permission: string, results: ByName<PermissionResult>): PermissionResult {
  return permission.startsWith(`${systemName}.`)
    ? (results[permission] ?? 'denied')
    : 'unavailable';
}
