import { testEnds } from './testEnds';

testEnds('ios');
