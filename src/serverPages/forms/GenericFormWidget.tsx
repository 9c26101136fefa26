/*
 * Draws a form from the server's data and connects it to submission and to the actions of taps
 * inside it. Entered values go out through `submitForm`, whose loading state, errors and network
 * status flow back into the form. Replies to taps can in turn supply start values for the fields.
 */
import { useMemo, useState } from 'react';
import { useContentControl } from '@/designsystem/layout/contentSlot';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import type { FormWidgetData } from '@/network/wire/form';
import type { WidgetProps } from '@/network/wire/widget';
import { useActionHandler, type HandleAction } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { fieldsIn, useFormFactories, useFormSubmission } from './formHost';
import type { InitFormData } from './FormState';
import { ZeniForm, type FormProps } from './ZeniForm';

/** A form on a page that the server describes. */
export function GenericFormWidget({ widgetData, dataId }: WidgetProps<FormWidgetData>) {
  useFormFactories();
  const { formId, submitButton, containerStyle } = widgetData;
  // Keeps the same list between drawings until the server's data changes.
  const fields = useMemo(() => fieldsIn(widgetData), [widgetData]);
  const { submitForm, isLoading, serverErrorMap, hasLostNetwork } = useFormSubmission();
  const { initFormData, onClick } = useFormClicks();
  const { setComponent, setProps } = useContentControl();

  // The action's own `formData` is spread last, so it wins over an entered value of the same name:
  // `a: '1'` typed and `a: '2'` in the action sends `'2'`.
  const useSubmit: FormProps['useSubmit'] = (action, values, _isConsentGiven, { consent }) =>
    submitForm(action, {
      formKey: formId,
      formData: { ...values, ...(action.params?.formData as object | undefined) },
      consent,
    });

  return (
    <ErrorBoundary resetKey={widgetData}>
      <ZeniForm.Form
        dataId={dataId}
        formId={formId}
        fields={fields}
        submitButton={
          submitButton && {
            ...submitButton,
            autoSubmit: !hasLostNetwork && submitButton.autoSubmit,
            // After a lost connection, the form no longer sends itself and needs its button.
            hidden: submitButton.hidden && !(hasLostNetwork && submitButton.autoSubmit),
          }
        }
        isLoading={isLoading}
        serverErrorMap={serverErrorMap}
        useSubmit={useSubmit}
        onClick={onClick}
        initFormData={initFormData}
        setComponent={setComponent}
        setProps={setProps}
        containerStyle={containerStyle}
      />
    </ErrorBoundary>
  );
}

/** Runs the actions of taps inside the form. Some of them return start values for the fields. */
function useFormClicks() {
  const { handler, ...call } = useActionHandler();
  const [initFormData, setInitFormData] = useState<InitFormData>();

  // The caller gets the original promise and so still sees a failure. The empty rejection handler
  // only keeps the separate reading chain from raising an unhandled rejection.
  const runAndRead: HandleAction = (...run) => {
    const reply = handler(...run);
    reply.then(
      (text) => {
        // An action may return no text. A matching reply replaces all earlier start values instead
        // of merging with them.
        if (text?.startsWith(REPLY_START)) {
          setInitFormData(readFormReply(text));
        }
      },
      () => undefined,
    );
    return reply;
  };
  const onClick = useSingleTap({ ...call, handler: runAndRead });
  return { initFormData, onClick };
}

const REPLY_START = 'initForm###';

/** Reads `initForm###name=value&name=value`. */
function readFormReply(text: string): InitFormData {
  const pairs = text
    .slice(REPLY_START.length)
    .split('&')
    .map((pair) => pair.split('='));
  // Only the first two parts of a pair count: `a=1=2` gives `a: '1'`, and `b` alone gives
  // `undefined`. Pairs without a name are dropped, and the last duplicate wins.
  return Object.fromEntries(pairs.filter(([name]) => name).map(([name, value]) => [name, value]));
}
