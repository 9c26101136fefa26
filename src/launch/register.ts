import './gate/authenticateThunk';
import { registerActionCase } from '@/actions/actionCases';
import { reauthenticate } from './gate/reauthenticate';

registerActionCase('CLIENT_REAUTHENTICATE', reauthenticate);
