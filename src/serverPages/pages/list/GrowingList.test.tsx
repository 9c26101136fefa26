/*
 * Checks when the list draws more items and when it reports its end, without any real layout. The
 * place of the end marker is faked through `endAt`, which has to be set before a render or a
 * scroll, because the list measures right after those. With a threshold of 0.5, the end is near at
 * 1.5 window heights or less.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text, View } from 'react-native';
import { createSignal } from '@/native/signal';
import { windowHeight } from '@/platform/system/windowSize';
import { GrowingList, ScrollingContext } from './GrowingList';
import { NestedPageContext } from './PageList';

let endAt = 0;
beforeEach(() => {
  // The width must not be 0, or a list inside a page would count its end as far away wherever
  // `endAt` puts it.
  jest
    .spyOn(View.prototype, 'measureInWindow')
    .mockImplementation((tell: unknown) =>
      (tell as (...frame: number[]) => void)(0, endAt * windowHeight, 360),
    );
});

const onEndReached = jest.fn();

const list = (items: string[], isInPage = true) => (
  <NestedPageContext value={isInPage}>
    <GrowingList
      items={items}
      draw={(item) => <Text>{item}</Text>}
      first={1}
      step={1}
      threshold={0.5}
      onEndReached={onEndReached}
      loader={<Text>Loading</Text>}
    />
  </NestedPageContext>
);

async function scrollTo(place: number) {
  endAt = place;
  const size = { width: 360, height: windowHeight };
  await fireEvent.scroll(screen.root as never, {
    nativeEvent: { contentOffset: { x: 0, y: 0 }, contentSize: size, layoutMeasurement: size },
  });
}

test('the list draws more items as its end comes near, and reports its end once', async () => {
  endAt = 2;
  const { rerender } = await render(list(['a', 'b']));
  expect(screen.queryByText('b')).toBeNull();
  expect(screen.getByText('Loading')).toBeTruthy();

  // 1.4 is below 1.5, so the count goes from 1 to 2. The new count triggers another measurement,
  // which finds all items drawn and makes the first report.
  await scrollTo(1.4);
  expect(screen.getByText('b')).toBeTruthy();
  expect(screen.queryByText('Loading')).toBeNull();
  await scrollTo(1.3);
  expect(onEndReached).toHaveBeenCalledTimes(1);

  // When the user scrolls away and comes back, the end is reported again. This allows a second try
  // after a failed call.
  await scrollTo(2);
  await scrollTo(1);
  expect(onEndReached).toHaveBeenCalledTimes(2);

  // With more items, the end is still near, so it is reported again.
  await rerender(list(['a', 'b', 'c']));
  expect(screen.getByText('c')).toBeTruthy();
  expect(onEndReached).toHaveBeenCalledTimes(3);
});

test('a list outside of a page draws all its items without being scrolled', async () => {
  endAt = 2;
  // At 2 the end would be far for a list in a page. Here each new count leads to the next
  // measurement, so the count runs from 1 to 3 by itself.
  await render(list(['a', 'b', 'c'], false));
  expect(screen.getByText('c')).toBeTruthy();
});

test('the list draws more items when its page reports the scrolling by the context', async () => {
  endAt = 2;
  const scrolled = createSignal<void>();
  await render(<ScrollingContext value={scrolled.listen}>{list(['a', 'b'])}</ScrollingContext>);
  expect(screen.queryByText('b')).toBeNull();
  endAt = 1;
  await act(async () => scrolled.send());
  expect(screen.getByText('b')).toBeTruthy();
});
