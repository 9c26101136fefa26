import { registerActionCase } from '@/serverPages/actions/actionCases';
import { whenUnlocked } from '@/session/session';
import { startSupportChat } from './startSupportChat';

// Lets a server action open the support chat once the app is unlocked.
registerActionCase('CLIENT_INVOKE_CX', (run) => whenUnlocked(() => startSupportChat(run)));
