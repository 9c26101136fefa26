import { testFaults } from './testFaults';

testFaults('from UPI Lite');
