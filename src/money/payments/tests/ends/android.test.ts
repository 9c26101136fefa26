import { testEnds } from './testEnds';

testEnds('android');
