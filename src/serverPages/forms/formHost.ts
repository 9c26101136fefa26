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

/** Gives forms the app's cards and its own fields, before the first one is drawn. */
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
 * Sends what a user has filled in, one submission at a time: it lasts from the press to the answer.
 * Old copies of `submit` do the same as new ones.
 */
export function useSubmission(report: (tracking?: Tracking) => void = reportFunctionalEvent) {
  const navigation = useContext(NavigationContext);
  const { handler, actionState, isCalling } = useActionHandler();
  const isRunning = useRef(false);
  const [isStarting, setIsStarting] = useState(false);

  function submit(action: Action, params?: ActionRequestParams): void {
    // A second tap may come before the first one is drawn, or while the answer's page slides in.
    if (isRunning.current || isCalling() || navigation?.isFocused() === false) {
      return;
    }
    const setRunning = (isNow: boolean) => {
      isRunning.current = isNow;
      setIsStarting(isNow);
    };
    const end = () => setRunning(false);
    setRunning(true);
    // No time limit: the user may be asked for a PIN. A failure is reported by the handler.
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

/** The same for a whole form, which also says where its page was to return to. */
export function useFormSubmission(report?: (tracking?: Tracking) => void) {
  const { submit, ...submission } = useSubmission(report);
  const route = useContext(NavigationRouteContext);
  const { retAction } = (route?.params ?? {}) as Partial<PageRouteParams>;
  // A form may keep an old copy of `submitForm`, which sends what the route says by then.
  const latest = useRef(retAction);
  useLayoutEffect(() => {
    latest.current = retAction;
  }, [retAction]);

  const submitForm = (action: Action, form: ActionRequestParams) =>
    submit(action, { ...form, retAction: latest.current });
  return { ...submission, submitForm };
}
