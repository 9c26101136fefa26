import { page } from '../../builders/page.ts';
import type { PageSource } from '../PageSource.ts';

const answer = () => page({ pn: 'DemoUnreachable', pgid: 'demo_unreachable' }, []);

/** Fails each time. */
export const failing: PageSource = { open: true, status: 500, answer };

/** Answers after the app has given up. */
export const slow: PageSource = { open: true, delay: 20_000, answer };
