import { testLateAnswers } from './lateAnswers';

testLateAnswers('ios');
