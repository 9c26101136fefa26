import type { Slot } from '@/network/wire/page';
import type { LoadingWidgetData, PollingContext, StatusApi } from '@/network/wire/polling';
import type { ButtonListData, SimSelectionData } from '@/network/wire/widget';
import type { PageSource } from '../answers/sources.ts';
import { action, goHome, navigate } from '../builders/action.ts';
import { bottomButton, waitingTexts } from '../builders/message.ts';
import { neverCached, page, slot, widget } from '../builders/page.ts';
import { button, buttonSlot, card, cardSlot, iconPicture, titleSlot } from '../builders/widgets.ts';

export const SIM_PAGE = '/upi/onboard/sim_select';

/** Starts the activation of UPI, without which the user can't pay. */
export const activateUPI = action('ROUTE_SIM_SELECT', { url: SIM_PAGE });

export const onboardingStart: PageSource = {
  answer: ({ origin }) => {
    const step = (title: string, text: string, icon: string) =>
      card(title, text, undefined, { icon: iconPicture(origin, icon) });
    return page({ pn: 'OnboardingStart', pgid: 'onboarding_start' }, [
      titleSlot('Set up UPI', 'Then you can pay anyone straight from your bank account'),
      cardSlot('steps', [
        step(
          'Lock the app',
          'With your phone’s lock or an app PIN',
          'profile/apps_settings/change_app_pin.png',
        ),
        step(
          'Verify your number',
          'By an SMS from your phone',
          'onboarding/SimSelectionPage/simcard.webp',
        ),
        step(
          'Link your bank accounts',
          'We find those with your number',
          'upi_accounts/base_bank.png',
        ),
      ]),
      bottomButton(
        button('Continue', action('KVUPI__CLIENT_SET_MPIN', { params: { next: SIM_PAGE } })),
      ),
    ]);
  },
};

/** The widget below the title sends the SMS that binds the phone to a SIM card. */
export const simSelect: PageSource = {
  answer: ({ isIOS }) =>
    page(
      { pn: 'SimSelect', pgid: 'sim_select' },
      [
        titleSlot(
          'Verify your number',
          isIOS
            ? 'Send an SMS from the number that your bank knows.'
            : 'Choose the SIM with the number that your bank knows. We’ll send an SMS from it.',
        ),
        isIOS ? sendSlot() : chooseSlot(),
        buttonSlot('later', [
          button('Later', goHome, {
            buttonViewType: 'OUTLINE',
          }),
        ]),
      ],
      // Android and iOS get different pages, and the simulated phone can change its system.
      neverCached,
    ),
};

function chooseSlot(): Slot {
  const data: SimSelectionData = {
    autoSelectSingleSim: true,
    submitButton: button('Continue', action('KVUPI__SIM_BINDING')),
  };
  return slot('sims', widget('SIM_SELECTION_WIDGET', data));
}

/** An iPhone neither tells apps its SIM cards nor lets them choose one. */
function sendSlot(): Slot {
  const send = action('KVUPI__SIM_BINDING', { params: { simInfoList: [], sim: -1 } });
  const data: ButtonListData & Pick<SimSelectionData, 'autoSelectSingleSim'> = {
    buttonList: [button('Continue', send)],
    autoSelectSingleSim: false,
  };
  return slot('send', widget('BUTTON_LIST_WIDGET', data));
}

export const DEVICE_STATUS_PATH = 'api/kv/1/upi/device/status';

/** The call that asks whether the phone is bound yet. */
export function deviceStatusCall(id: string | undefined): StatusApi {
  return {
    url: DEVICE_STATUS_PATH,
    method: 'POST',
    postRequestBody: { bindDeviceStatusRequest: { id } },
  };
}

export const VERIFYING_PAGE = '/upi/onboard/sim_binding_verifying';

export const verifying: PageSource = {
  answer: ({ requestContext }) => {
    const id = String(requestContext.bindingId);
    const pollingContext: PollingContext = {
      pollingType: 'DEVICE_BINDING',
      interval: 2000,
      threshold: 20_000,
      clientOtpListenEnabled: true,
      deviceBindingOtpAuthContext: {
        otpRegex: '\\d{6}',
        senderIdRegex: '^VM-',
        smsRegex: 'binding',
      },
      statusApi: deviceStatusCall(id),
      action: action('KVUPI__DEVICE_BINDING'),
      fallBackAction: action('KVUPI__DEVICE_BINDING', { params: { id } }),
    };
    const data: LoadingWidgetData = {
      items: [
        {
          image: { height: 286, width: 320 },
          ...waitingTexts('Verifying your number', 'Don’t switch to another app'),
        },
      ],
      pollingContext,
    };
    return page(
      { pn: 'SimBindingVerifying', pgid: 'sim_binding_verifying' },
      [slot('waiting', widget('LOADING_WIDGET', data))],
      neverCached,
    );
  },
};

export const WRONG_SIM_PAGE = '/upi/onboard/wrong_sim';

export const wrongSim: PageSource = {
  answer: ({ user }) =>
    page({ pn: 'WrongSim', pgid: 'wrong_sim' }, [
      titleSlot(
        'This SIM has another number',
        `Choose the SIM card with the number ${user.mobileNumber}`,
      ),
      buttonSlot('again', [
        button('Choose another SIM', navigate(SIM_PAGE, { params: { mode: 'clear' } })),
      ]),
    ]),
};
