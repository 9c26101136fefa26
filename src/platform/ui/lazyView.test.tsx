/*
 * Renders lazy views whose code arrives, fails or stays away at moments that the tests choose,
 * mostly through promises they resolve by hand. The tests follow a view from its own loading,
 * through a title that waits for it, to a whole page that stays hidden until its first views are
 * there.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { HiddenWhileLoading, lazyView, WhenLoaded } from './lazyView';

const Greeting = ({ name }: { name: string }) => <Text>{`Hello ${name}`}</Text>;

test('a view loads once, and a load that failed is tried again by the next view', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // Only the first call fails; later ones return the view.
  const load = jest.fn(async () => Greeting).mockRejectedValueOnce(new Error('offline'));
  const LazyGreeting = lazyView(load);

  await render(
    <ErrorBoundary fallback={<Text>failed</Text>}>
      <LazyGreeting name="Asha" />
    </ErrorBoundary>,
  );
  expect(await screen.findByText('failed')).toBeTruthy();

  // The first of these renders calls `load` again after the failure, and the second reuses the
  // loaded view. That makes two calls in all.
  for (const name of ['Asha', 'Kabir']) {
    await render(<LazyGreeting name={name} />);
    expect(await screen.findByText(`Hello ${name}`)).toBeTruthy();
  }
  expect(load).toHaveBeenCalledTimes(2);
});

test('a title appears only together with the lazy view that it belongs to', async () => {
  const code = Promise.withResolvers<typeof Greeting>();
  const LazyGreeting = lazyView(() => code.promise);
  await render(
    <WhenLoaded views={[LazyGreeting]}>
      <Text>Title</Text>
      <LazyGreeting name="Asha" />
    </WhenLoaded>,
  );
  expect(screen.queryByText('Title')).toBeNull();
  code.resolve(Greeting);
  expect(await screen.findByText('Title')).toBeTruthy();
  expect(screen.getByText('Hello Asha')).toBeTruthy();
});

test('a view whose code never arrives does not hold back its title for ever', async () => {
  // Fake timers let the time limit pass at once, since this promise never settles.
  jest.useFakeTimers();
  const LazyGreeting = lazyView(() => new Promise<typeof Greeting>(() => undefined));
  await render(
    <WhenLoaded views={[LazyGreeting]}>
      <Text>Title</Text>
      <LazyGreeting name="Asha" />
    </WhenLoaded>,
  );
  await act(async () => jest.advanceTimersByTime(5000));
  expect(screen.getByText('Title')).toBeTruthy();
});

test('a page appears once its first views have loaded, and later views do not hide it again', async () => {
  jest.useFakeTimers();
  const codes = [1, 2, 3, 4].map(() => Promise.withResolvers<typeof Greeting>());
  const [Inner, Outer, Later, Lost] = codes.map(({ promise }) => lazyView(() => promise));
  // One entry for each render of the page, true when it is visible. The last entry is the present
  // state.
  const seen: boolean[] = [];
  const page = (views: (typeof Inner)[]) => (
    <HiddenWhileLoading>
      {(isHidden) => {
        seen.push(!isHidden);
        return views.map((View, index) => View && <View key={index} name="Asha" />);
      }}
    </HiddenWhileLoading>
  );
  const arrive = (code: number, view: typeof Greeting) =>
    act(async () => codes[code]?.resolve(view));

  await render(page([Outer]));
  expect(seen.at(-1)).toBe(false);
  // The code of `Outer` draws `Inner`, whose wait begins in the same commit that ends the wait of
  // `Outer`. The page therefore stays hidden until `Inner` has arrived too.
  await arrive(1, () => <>{Inner && <Inner name="Kabir" />}</>);
  expect(seen.at(-1)).toBe(false);
  await arrive(0, Greeting);
  expect(seen.at(-1)).toBe(true);
  // `Later` is still loading, but the first waits are over for good, so its wait can't hide the
  // page again.
  await screen.rerender(page([Outer, Later]));
  expect(seen.at(-1)).toBe(true);

  await render(page([Lost]));
  expect(seen.at(-1)).toBe(false);
  // The code of `Lost` never arrives, so only the limit of 1000 ms reveals this page.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(seen.at(-1)).toBe(true);

  seen.length = 0;
  // A page without lazy views has nothing to wait for: it is visible from its first render and
  // isn't rendered a second time.
  await render(page([Greeting]));
  expect(seen).toEqual([true]);
});
