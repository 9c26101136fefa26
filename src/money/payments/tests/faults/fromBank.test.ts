import { testFaults } from './testFaults';

testFaults('from the bank');
