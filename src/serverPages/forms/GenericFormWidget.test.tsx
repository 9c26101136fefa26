/*
 * Renders whole forms against a scripted server and checks when the submit button shows, when it
 * is enabled or busy, and what the form sends. A test builds its fields with `field`, opens the
 * page with `show` or `open`, then types and presses as a user would. A custom field factory,
 * registered when the module loads, supplies plain text inputs in place of real fields. Requests
 * are read back through `sent`, and `pause` gives the form time before a test asserts that nothing
 * happened.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { Text, TextInput } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { phone } from '@/native/simulated/phone';
import type { FormFieldValue, SubmitButtonData } from '@/network/wire/form';
import { lazyView } from '@/platform/ui/lazyView';
import { registerActionCase } from '@/serverPages/actions/actionCases';
import { serveScripts } from '@/testing/testServers';
import { BaseCustomFieldsFactory, type CustomFieldProps } from './FieldMapper';
import { useFormInitData } from './FormsContext';
import { GenericFormWidget } from './GenericFormWidget';
import { SubmitButtonWidget } from './SubmitButtonWidget';
import { ZeniForm } from './ZeniForm';

// Jest hoists this call above the imports, so modules that read the settings while loading already
// get this environment. The other settings keep their real values.
jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

interface TestFieldData {
  customFieldType: string;
  label: string;
  start?: string;
}

/** A custom field that reports its start value, as some of the app's fields do. */
function TestField({ data: { label, start }, onChange, errors }: CustomFieldProps<TestFieldData>) {
  const initFormData = useFormInitData();
  // The `false` reports the value as one the user hasn't changed. Such a value fills the field but
  // keeps the form from sending itself.
  const reportStart = useEffectEvent(() => start && onChange(start, false));
  // The empty list makes this run once, after the first drawing. `void` drops the result, since
  // React expects an effect to return either nothing or a cleanup function.
  useEffect(() => void reportStart(), []);
  return (
    <>
      <TextInput aria-label={label} onChangeText={(text) => onChange(text)} />
      <Text>{`given ${JSON.stringify(initFormData)}`}</Text>
      <Text>{errors}</Text>
    </>
  );
}

/**
 * The view's code stays unloaded until a test resolves this promise. It can be resolved only once,
 * so a `LATE` field can be seen loading in just one test.
 */
const lateCode = Promise.withResolvers<typeof TestField>();
const LateField = lazyView(() => lateCode.promise);

class TestFieldsFactory extends BaseCustomFieldsFactory {
  mapper(customFieldType?: string) {
    return customFieldType === 'LATE' ? LateField : TestField;
  }
}
ZeniForm.registerCustomFieldFactory(new TestFieldsFactory());

/**
 * Each field is mandatory, so the button stays disabled until all of them hold a value. The name
 * doubles as the label, which is how `type` finds the input.
 */
const field = (name: string, start?: string, customFieldType = 'TEST'): FormFieldValue => {
  const customFieldData: TestFieldData = { customFieldType, label: name, start };
  return { formFieldType: 'CUSTOM', name, mandatory: true, customFieldData };
};

const server = serveScripts();
beforeEach(() => phone.reset());

const Stack = createStackNavigator();
/**
 * Lets a test change the route's parameters from outside the page.
 */
const navigation = createNavigationContainerRef();

/**
 * Waits for the first field to be drawn. A `LATE` field whose code is still held back would make
 * this time out, so such a test calls `open`.
 */
async function show(...[fields, submitButton]: Parameters<typeof open>) {
  await open(fields, submitButton);
  await screen.findByLabelText(fields[0]?.name ?? '');
}

/**
 * Settings in `submitButton` are spread last, so a `button` given by a test replaces the default
 * one as a whole, including its action.
 */
async function open(fields: FormFieldValue[], submitButton: SubmitButtonData) {
  const widgetData = {
    formId: 'test',
    renderableComponents: fields.map((value) => ({ value })),
    submitButton: {
      button: { value: { title: 'Send' }, action: { type: 'SEND_TEST' } },
      ...submitButton,
    },
  };
  await openPage(<GenericFormWidget widgetData={widgetData} dataId="1" />);
}

async function openPage(content: ReactNode) {
  await render(
    <Provider store={store}>
      <ContentComponentProvider>
        <NavigationContainer ref={navigation}>
          <Stack.Navigator>
            <Stack.Screen name="page">{() => content}</Stack.Screen>
          </Stack.Navigator>
        </NavigationContainer>
      </ContentComponentProvider>
    </Provider>,
  );
}

const type = (name: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(name), text);
/**
 * Gives null when there is no button, so tests can assert its absence. `press` throws in that
 * case.
 */
const sendButton = () => screen.queryByRole('button', { name: 'Send' });
const press = () => fireEvent.press(screen.getByRole('button', { name: 'Send' }));
const sent = () =>
  server.requests.map(
    ({ body }) => (JSON.parse(body) as { actionRequestContext: object }).actionRequestContext,
  );
/**
 * Real time has to pass before a test can claim that something did not happen, because `waitFor`
 * would succeed at its first check.
 */
const pause = () => act(() => new Promise((resolve) => setTimeout(resolve, 200)));

test('the submit button appears together with the fields, not before them', async () => {
  await open([field('late', undefined, 'LATE')], {});
  expect(sendButton()).toBeNull();
  lateCode.resolve(TestField);
  expect(await screen.findByLabelText('late')).toBeTruthy();
  expect(sendButton()).toBeDisabled();
});

// Typing `1111` completes the form, which sends itself and is refused. The error disables the
// button until `1234` replaces the refused value. The form is then complete again but waits for a
// press, since it has already sent itself.
test('a form sends itself once, and shows its hidden button if the server refuses that', async () => {
  const context = { type: 'LOGIN_VERIFY_V2', errorMap: { otp: 'Wrong' }, tracking: { ck: 'code' } };
  server.script([{ body: { RESPONSE: { actionSuccess: false, actionResponseContext: context } } }]);
  await show([field('otp')], { hidden: true, autoSubmit: true });
  const retAction = { type: 'NAVIGATION', url: '/back' };
  await act(() => navigation.setParams({ retAction } as never));
  await pause();
  expect(sendButton()).toBeNull();

  await type('otp', '1111');
  expect(await screen.findByText('Wrong')).toBeTruthy();
  await waitFor(() => expect(sendButton()).toBeDisabled());
  await type('otp', '1234');
  await waitFor(() => expect(sendButton()).toBeEnabled());
  await pause();
  // The comparison covers the whole list, so a second automatic request for `1234` would fail
  // here. The `retAction` comes from the route's parameters.
  expect(sent()).toEqual([
    { type: 'SEND_TEST', formKey: 'test', formData: { otp: '1111' }, retAction, consent: [true] },
  ]);
  // No service may get the event twice: a duplicate would make the set smaller than the list. An
  // empty list would pass that comparison too, hence the second check.
  const events = phone.events.filter(({ name }) => name === 'code_functional');
  expect(new Set(events.map(({ service }) => service)).size).toBe(events.length);
  expect(events).not.toHaveLength(0);

  await press();
  await waitFor(() => expect(server.requests).toHaveLength(2));
  expect(sent()[1]).toMatchObject({ formData: { otp: '1234' }, consent: [] });
  await waitFor(() => expect(sendButton()).not.toBeBusy());
});

// `name` reports `Meera` as unchanged by the user. Once `code` is typed, the form is complete but
// can't send itself, so the hidden button appears. Before that, it is incomplete and the button
// stays hidden.
test('a hidden button shows when the form waits for a prefilled field to change', async () => {
  const errorMap = { code: 'Wrong' };
  server.script([{ body: { RESPONSE: { actionResponseContext: { errorMap } } } }]);
  await show([field('name', 'Meera'), field('code')], { hidden: true, autoSubmit: true });
  expect(sendButton()).toBeNull();
  await type('code', '1111');
  expect(sendButton()).toBeEnabled();

  await press();
  expect(await screen.findByText('Wrong')).toBeTruthy();
  await waitFor(() => expect(sendButton()).toBeDisabled());
  expect(sent()).toMatchObject([{ formData: { name: 'Meera', code: '1111' } }]);
});

// The prefilled `two` holds back the automatic submission, so the first request comes from the
// press. Changing `two` afterwards must not send anything.
test('after a lost connection a form no longer sends itself', async () => {
  server.script([{ status: 500 }]);
  await show([field('one'), field('two', 'start')], { autoSubmit: true });
  await type('one', 'a');
  await waitFor(() => expect(sendButton()).toBeEnabled());
  await press();
  // The button is also idle before the request starts, so the request has to be seen first. Only
  // then does an idle button mean that the submission is over.
  await waitFor(() => expect(server.requests).not.toHaveLength(0));
  await waitFor(() => expect(sendButton()).not.toBeBusy());
  // Comparing with this count keeps the test independent of how many requests the failed
  // submission made.
  const { length } = server.requests;
  await type('two', 'b');
  await pause();
  expect(server.requests).toHaveLength(length);
  expect(sendButton()).toBeEnabled();
});

test('a form is busy until its action has ended or failed', async () => {
  // Set when the action runs, so the test decides when the pending promise fails. Until then the
  // second press must not start the action again.
  let fail: (error: Error) => void = () => undefined;
  const run = jest.fn(() => new Promise<void>((_, reject) => (fail = reject)));
  registerActionCase('NONE', run);
  const button = { value: { title: 'Send' }, action: { type: 'NONE' } };
  await show([field('one', 'a')], { button });
  await waitFor(() => expect(sendButton()).toBeEnabled());
  await press();
  await press();
  await pause();
  expect(sendButton()).toBeBusy();
  expect(run).toHaveBeenCalledTimes(1);
  await act(() => fail(new Error('no mail app')));
  await waitFor(() => expect(sendButton()).toBeEnabled());
});

// The reply covers uneven pairs: `expiry=01=30` keeps only `01`, and `cvv` has no value, so
// `JSON.stringify` leaves it out of the expected text.
test('an action inside a form can bring start values for its fields', async () => {
  registerActionCase(
    'CLIENT_INVOKE_UPSWING_SDK_FOR_SET_UPI_PIN',
    async () => 'initForm###card=1234&expiry=01=30&cvv',
  );
  const action = { type: 'CLIENT_INVOKE_UPSWING_SDK_FOR_SET_UPI_PIN' };
  const actionTexts = [{ value: { text: 'Read the card' }, action }];
  await show([field('one')], { consent: { consentType: 'ACTION_TEXT', actionTexts } });
  expect(screen.getByText('given {}')).toBeTruthy();
  await fireEvent.press(screen.getByText('Read the card'));
  expect(await screen.findByText('given {"card":"1234","expiry":"01"}')).toBeTruthy();
});

test('a submit area that cannot be drawn does not take down the rest of the page', async () => {
  // React logs errors that a boundary catches, and this one is expected, so the log is silenced.
  jest.spyOn(console, 'error').mockImplementation();
  const button = { value: { title: 'Send' }, action: { type: 'SEND_TEST' } };
  // Turning this value into a string throws an error.
  const buttonOrientation = { toString: null } as never;
  await openPage(
    <>
      <SubmitButtonWidget widgetData={{ submitButton: { button, buttonOrientation } }} />
      <Text>Rest</Text>
    </>,
  );
  // The text is a sibling of the submit area, so it survives only if the error is caught below
  // their common parent.
  expect(screen.getByText('Rest')).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
});
