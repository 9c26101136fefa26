import { registerActionCase } from '@/actions/actionCases';
import { startSupportChat } from './startSupportChat';

registerActionCase('CLIENT_INVOKE_CX', startSupportChat);
