import type { PermissionResult } from '@/native/contracts/permissions';
import { systemName } from '@/native/systemName';
import { defineModule } from '../defineModule';

type DialogAnswer = 'granted' | 'denied' | 'limited';
type ByName<Value> = Partial<Record<string, Value>>;

/** After the first refusal, Android asks the user again, but iOS doesn't. */
const refusalsUntilBlocked = systemName === 'ios' ? 1 : 2;

export const permissions = defineModule('Permissions', {
  kept: {
    /**
     * A permission is missing here if the user was never asked for it. The permissions for SIM
     * cards are granted, because users of UPI had to grant them to bind the phone.
     */
    results: {
      'android.permission.READ_PHONE_STATE': 'granted',
      'android.permission.READ_PHONE_NUMBERS': 'granted',
    } as ByName<PermissionResult>,
    refusals: {} as ByName<number>,
    /** The user's answers to the system's dialogs. By default, they grant a permission. */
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
        // Android only reports that a permission is blocked when the app requests it.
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
