import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { loadAs } from '@/testing/phoneVariants';

const notch = { top: 44, bottom: 34, left: 0, right: 0 };

test.each([
  ['ios', notch],
  ['android', { top: 0, bottom: 0, left: 0, right: 0 }],
] as const)(
  'on %s a page on a screen with a notch has to add the insets %o itself',
  async (system, insets) => {
    const { usePlatformSafeArea, Insets } = loadAs(system, () => ({
      ...(require('./insets') as typeof import('./insets')),
      Insets: (
        require('react-native-safe-area-context') as {
          SafeAreaInsetsContext: typeof SafeAreaInsetsContext;
        }
      ).SafeAreaInsetsContext,
    }));
    const wrapper = ({ children }: PropsWithChildren) => <Insets value={notch}>{children}</Insets>;
    const { result } = await renderHook(usePlatformSafeArea, { wrapper });
    expect(result.current.insets).toEqual(insets);
  },
);
