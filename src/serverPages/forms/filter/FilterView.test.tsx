/*
 * Follows one choice from the tap to the server's answer, with the filters inside a stack
 * navigator, the app's store and a scripted server. The steps build on each other: the answer is
 * scripted and the spy is set before anything is drawn, and the choice made early is the one that
 * is sent at the end.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { setAapiBaseUrl } from '@/network/client/apiAddress';
import type { FormWidgetData } from '@/network/wire/form';
import { EventManager } from '@/platform/analytics/EventManager';
import { startScriptedServer } from '@/testing/testServers';
import type { FormState } from '../FormState';
import { FilterView } from './FilterView';

// Replaces only `ENVIRONMENT`; the other settings keep their actual values.
jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

const Stack = createStackNavigator();
const navigation = createNavigationContainerRef();

const paid = { id: 'paid', title: 'Paid' };
/**
 * The null component has to be skipped for "Type" to be the open category. It names no input type,
 * yet its rows are found as radio buttons, so that is the default.
 */
const filterWidgetData: FormWidgetData = {
  formId: 'filters',
  renderableComponents: [
    null,
    { value: { name: 'type', label: 'Type', options: [paid, { id: 'off', disabled: true }] } },
  ],
  applyButton: { value: { title: 'Apply' }, action: { type: 'APPLY_TEST' } },
};

let server: Awaited<ReturnType<typeof startScriptedServer>>;
beforeAll(async () => {
  server = await startScriptedServer();
});
afterAll(() => server.close());

test('choices stay while another page is open, and are sent to the server if no host takes them', async () => {
  setAapiBaseUrl(server.origin);
  const tracking = { ck: 'filter', wn: 'Filters' };
  const actionResponseContext = { type: 'LOGIN_VERIFY_V2', errorMap: { otp: 'Wrong' }, tracking };
  server.script([{ body: { RESPONSE: { actionSuccess: false, actionResponseContext } } }]);
  const report = jest.spyOn(EventManager, 'triggerEvent');

  await render(
    <Provider store={store}>
      <NavigationContainer ref={navigation}>
        <Stack.Navigator>
          <Stack.Screen name="filters">
            {() => <FilterView filterWidgetData={filterWidgetData} />}
          </Stack.Screen>
          <Stack.Screen name="other">{() => null}</Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  const [option, disabledOption] = screen.getAllByRole('radio');
  const apply = () => screen.getByRole('button', { name: 'Apply' });
  // Apply stays disabled after this press, which shows that a disabled option can't be chosen.
  await fireEvent.press(disabledOption!);
  expect(apply()).toBeDisabled();
  await fireEvent.press(option!);
  // The stack keeps the first page mounted below the new one, and the form's state with it.
  await act(() => navigation.navigate('other' as never));
  await act(() => navigation.goBack());
  expect(screen.getAllByRole('radio')[0]).toBeChecked();
  // `FilterComponent` copies the state to the store, and the entry holds the whole option, not
  // just its id.
  const mirrored = store.getState().UiContext.filterFormState as FormState;
  expect(mirrored.fieldValueMap.get('type')?.data).toEqual(paid);

  await fireEvent.press(apply());
  await waitFor(() => expect(report).toHaveBeenCalled());
  await waitFor(() => expect(apply()).toBeEnabled());
  // Comparing the full list of calls also proves that the answer was reported only once.
  expect(report.mock.calls).toEqual([[{ en: 'filter_functional', cv: 'Manual', ...tracking }]]);
  expect(server.requests.map(({ body }) => JSON.parse(body) as object)).toEqual([
    expect.objectContaining({
      actionRequestContext: {
        type: 'APPLY_TEST',
        formKey: 'filters',
        formData: { type: paid },
      },
    }),
  ]);
});
