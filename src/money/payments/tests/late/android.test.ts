import { testLateAnswers } from './lateAnswers';

testLateAnswers('android');
