/*
 * Loads the gate and lets the `CLIENT_REAUTHENTICATE` action start `reauthenticate`.
 */
import './gate';
import { registerActionCase } from '@/actions/actionCases';
import { reauthenticate } from './gate';

registerActionCase('CLIENT_REAUTHENTICATE', reauthenticate);
