import {
  NavigationContext,
  NavigationRouteContext,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import { render, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { store } from '@/app/store';
import { LottieLoaderSource, triggerLottieLoader } from '@/platform/ui/UiContextSlice';
import { registerCardView } from '@/serverPages/cards/cardViews';
import { showPageLoader } from '../pageLoader';
import { CardList, useCardListLoader } from './CardList';
import { NestedPageContext } from './PageList';

const isLoaderUp = () => store.getState().UiContext.lottieLoader !== undefined;

test('a list’s loader stays until its call has ended, even if other lists appear or disappear', async () => {
  const calling = await renderHook(useCardListLoader, { initialProps: true });
  const other = await renderHook(useCardListLoader, { initialProps: false });
  await other.unmount();
  expect(isLoaderUp()).toBe(true);
  await calling.rerender(false);
  expect(isLoaderUp()).toBe(false);

  store.dispatch(triggerLottieLoader({ source: LottieLoaderSource.PAGE_LOADER }));
  await renderHook(useCardListLoader, { initialProps: false });
  expect(isLoaderUp()).toBe(false);
});

test('a list on a page that is still loading doesn’t hide the loader of the page', async () => {
  const endWait = showPageLoader();
  await renderHook(useCardListLoader, { initialProps: false });
  expect(isLoaderUp()).toBe(true);
  endWait();
});

test('a sheet over a list hides the list’s loader, which returns when the sheet closes', async () => {
  let isFocused = true;
  const listeners = new Map<string, () => void>();
  const navigation = {
    isFocused: () => isFocused,
    addListener(event: string, listener: () => void) {
      listeners.set(event, listener);
      return () => listeners.delete(event);
    },
  } as unknown as NavigationProp<ParamListBase>;
  const wrapper = ({ children }: PropsWithChildren) => (
    <NavigationContext value={navigation}>{children}</NavigationContext>
  );
  const calling = await renderHook(useCardListLoader, { initialProps: true, wrapper });
  function move(event: 'focus' | 'blur') {
    isFocused = event === 'focus';
    listeners.get(event)?.();
  }
  move('blur');
  expect(isLoaderUp()).toBe(false);
  move('focus');
  expect(isLoaderUp()).toBe(true);
  await calling.rerender(false);
  expect([isLoaderUp(), listeners.size]).toEqual([false, 0]);
});

test('the cards aren’t drawn again when the parameters of their screen change', async () => {
  const Card = jest.fn(() => null);
  registerCardView('UPI_LITE_HOME', Card);
  const card = { type: 'PrimitiveCard', cardType: 'UPI_LITE_HOME' } as const;
  const list = (
    <NestedPageContext value>
      <CardList items={[{ value: card }]} />
    </NestedPageContext>
  );
  const onPage = (url: string) => (
    <NavigationRouteContext value={{ key: 'home', name: 'home', params: { url } }}>
      {list}
    </NavigationRouteContext>
  );
  const { rerender } = await render(onPage('/homepage'));
  await rerender(onPage('/homepage?toast=Paid'));
  expect(Card).toHaveBeenCalledTimes(1);
});
