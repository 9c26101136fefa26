import { testLateAnswers } from './testLateAnswers';

testLateAnswers('ios');
