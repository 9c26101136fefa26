/*
 * Runs the shared fault tests with payments for another app.
 */
import { testFaults } from './testFaults';

testFaults('for another app');
