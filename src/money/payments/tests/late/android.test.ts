import { testLateAnswers } from './testLateAnswers';

testLateAnswers('android');
