import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { reportFunctionalEvent } from '@/network/routing/answeredCall';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { FormFieldValue, FormWidgetData } from '@/network/wire/form';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { Tracking } from '@/network/wire/tracking';
import { listOf } from '@/platform/json';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { CardMapper } from '@/serverPages/cards/ValueMapper';
import { CustomFieldsFactory } from './customFields/CustomFieldsFactory';
import { useConstructor } from './FormsContext';
import { ZeniForm } from './ZeniForm';

/** Registers the app's cards and custom fields before the first form is drawn. */
export function useFormFactories(): void {
  useConstructor(() => {
    ZeniForm.registerCardFactory((card) => CardMapper(card));
    ZeniForm.registerCustomFieldFactory(new CustomFieldsFactory());
  });
}

export function fieldsIn({ renderableComponents }: FormWidgetData): FormFieldValue[] {
  return listOf(renderableComponents).flatMap(({ value }) => value ?? []);
}

/**
 * Sends what the user has filled in. Until the answer has come, further calls of `submit` are
 * ignored. A form may keep an old copy of `submit`, which works like the newest one.
 */
export function useSubmission(report: (tracking?: Tracking) => void = reportFunctionalEvent) {
  const navigation = useContext(NavigationContext);
  const { handler, actionState, isCalling } = useActionHandler();
  const isRunning = useRef(false);
  const [isStarting, setIsStarting] = useState(false);

  function submit(action: Action, params?: ActionRequestParams): void {
    // The user may tap again before the button shows that it is loading, or while the next page
    // slides in.
    if (isRunning.current || isCalling() || navigation?.isFocused() === false) {
      return;
    }
    const setRunning = (isNow: boolean) => {
      isRunning.current = isNow;
      setIsStarting(isNow);
    };
    const end = () => setRunning(false);
    setRunning(true);
    // There is no time limit, as the user may be asked for a PIN. The handler reports failures.
    handler(action, params).then(end, end);
  }

  const answer = actionState.data?.RESPONSE?.actionResponseContext;
  const reportAnswer = useEffectEvent(() => {
    if (answer?.errorMap?.otp || answer?.type === 'LOGIN_V2') {
      report(answer.tracking);
    }
  });
  useEffect(() => reportAnswer(), [answer]);

  return {
    submit,
    isLoading: isStarting || actionState.isLoading,
    serverErrorMap: answer?.errorMap,
    hasLostNetwork: actionState.error?.status === 'FETCH_ERROR',
  };
}

/** Like `useSubmission`, but also sends the `retAction` of the form's page. */
export function useFormSubmission(report?: (tracking?: Tracking) => void) {
  const { submit, ...submission } = useSubmission(report);
  const route = useContext(NavigationRouteContext);
  const { retAction } = (route?.params ?? {}) as Partial<PageRouteParams>;
  // A form may keep an old copy of `submitForm`, which has to send the route's current `retAction`.
  const latest = useRef(retAction);
  useLayoutEffect(() => {
    latest.current = retAction;
  }, [retAction]);

  const submitForm = (action: Action, form: ActionRequestParams) =>
    submit(action, { ...form, retAction: latest.current });
  return { ...submission, submitForm };
}
