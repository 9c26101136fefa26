/*
 * Tests the slot through its hook: the wrapper draws the slot next to the hook's caller under one
 * provider, so whatever the hook sets appears as text on the screen.
 */
import { act, render, renderHook, screen } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Text } from 'react-native';
import { ContentComponent, ContentComponentProvider, useContentControl } from './contentSlot';

const PayBar = ({ amount }: { amount?: string }) => <Text>{`Pay ${amount ?? ''}`}</Text>;
const SubmitBar = ({ amount }: { amount?: string }) => <Text>{`Submit ${amount ?? ''}`}</Text>;

const wrapper = ({ children }: PropsWithChildren) => (
  <ContentComponentProvider>
    {children}
    <ContentComponent />
  </ContentComponentProvider>
);

test('a view can only remove the props that it has set itself', async () => {
  // Two calls of the hook stand for two views that share one slot.
  const { result } = await renderHook(() => [useContentControl(), useContentControl()] as const, {
    wrapper,
  });
  await act(() => result.current[0].setProps({ amount: '₹50' }));
  await act(() => {
    result.current[1].setComponent(SubmitBar);
    result.current[1].setProps({ amount: '₹90' });
  });
  // The first view's ₹50 has already been replaced, so its removal must leave the other view's ₹90
  // alone.
  await act(() => result.current[0].setProps());
  expect(screen.getByText('Submit ₹90')).toBeTruthy();
  await act(() => result.current[1].setProps());
  expect(screen.getByText('Submit ')).toBeTruthy();
});

test('a view can only remove its own component from the slot', async () => {
  const { result } = await renderHook(useContentControl, { wrapper });
  const remove: (() => void)[] = [];
  // `void` drops the number that `push` returns, so that `act` gets nothing back.
  const show = (bar: typeof PayBar) =>
    act(() => void remove.push(result.current.setComponent(bar, { from: 'page' })));

  await show(PayBar);
  await act(() => result.current.setProps({ amount: '₹50' }));
  expect(screen.getByText('Pay ₹50')).toBeTruthy();
  expect(result.current.componentData?.metaData).toEqual({ from: 'page' });

  await show(SubmitBar);
  // This remover belongs to PayBar, which no longer holds the slot, so it changes nothing. The ₹50
  // remains because props are kept apart from the component.
  await act(() => remove[0]?.());
  expect(screen.getByText('Submit ₹50')).toBeTruthy();
  await act(() => remove[1]?.());
  expect(screen.queryByText(/Pay|Submit/)).toBeNull();
});

test('a slot without a provider fails with an error that says so', async () => {
  // React logs errors thrown while rendering, which would clutter the test output.
  jest.spyOn(console, 'error').mockImplementation();
  await expect(render(<ContentComponent />)).rejects.toThrow(
    'useRenderControl must be used within a RenderControlProvider',
  );
});
