import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { FirstSight, lazyView, WhenLoaded } from './lazyView';

const Greeting = ({ name }: { name: string }) => <Text>{`Hello ${name}`}</Text>;

test('a view loads once, and a load that failed is tried again by the next view', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const load = jest.fn(async () => Greeting).mockRejectedValueOnce(new Error('offline'));
  const LazyGreeting = lazyView(load);

  await render(
    <ErrorBoundary fallback={<Text>failed</Text>}>
      <LazyGreeting name="Asha" />
    </ErrorBoundary>,
  );
  expect(await screen.findByText('failed')).toBeTruthy();

  for (const name of ['Asha', 'Kabir']) {
    await render(<LazyGreeting name={name} />);
    expect(await screen.findByText(`Hello ${name}`)).toBeTruthy();
  }
  expect(load).toHaveBeenCalledTimes(2);
});

test('what stands around a view comes with it', async () => {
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

test('code that never arrives costs its own view alone', async () => {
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

test('a page appears with the views that it begins with, and hides for no later one', async () => {
  jest.useFakeTimers();
  const codes = [1, 2, 3, 4].map(() => Promise.withResolvers<typeof Greeting>());
  const [Inner, Outer, Later, Lost] = codes.map(({ promise }) => lazyView(() => promise));
  const seen: boolean[] = [];
  const page = (views: (typeof Inner)[]) => (
    <FirstSight>
      {(isHidden) => {
        seen.push(!isHidden);
        return views.map((View, index) => View && <View key={index} name="Asha" />);
      }}
    </FirstSight>
  );
  const arrive = (code: number, view: typeof Greeting) =>
    act(async () => codes[code]?.resolve(view));

  await render(page([Outer]));
  expect(seen.at(-1)).toBe(false);
  await arrive(1, () => <>{Inner && <Inner name="Kabir" />}</>);
  expect(seen.at(-1)).toBe(false);
  await arrive(0, Greeting);
  expect(seen.at(-1)).toBe(true);
  await screen.rerender(page([Outer, Later]));
  expect(seen.at(-1)).toBe(true);

  await render(page([Lost]));
  expect(seen.at(-1)).toBe(false);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(seen.at(-1)).toBe(true);

  seen.length = 0;
  await render(page([Greeting]));
  expect(seen).toEqual([true]);
});
