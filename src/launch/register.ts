import './gate/authenticateThunk';
import { reauthenticate } from './gate/reauthenticate';

import { registerActionCase } from '@/actions/actionCases';

registerActionCase('CLIENT_REAUTHENTICATE', reauthenticate);
