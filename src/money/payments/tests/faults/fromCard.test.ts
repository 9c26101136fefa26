import { testFaults } from './testFaults';

testFaults('by credit card');
