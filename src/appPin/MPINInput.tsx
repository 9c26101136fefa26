import { useRef, type ComponentRef } from 'react';
import { Keyboard, Pressable, StyleSheet, TextInput, View } from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselTextView } from '@/designsystem/text/TesselTextView';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { MPINPageTypes } from '@/navigation/MPINPageTypes';
import type { Action } from '@/network/wire/Action';
import { useInternetConnectionStatus } from '@/platform/connectivity/useInternetConnectionStatus';
import type { MPINPageData } from './MPINPageUtil';
import {
  ForgotMPINButtonValue,
  MPINPageDisabledButtonValue,
  MPINPageEnabledButtonValue,
} from './pinButtons';
import { PinDots } from './PinDots';
import { usePinEntry } from './usePinEntry';

interface Props {
  mpinPageData: MPINPageData;
  mpinPageType: MPINPageTypes;
  retAction?: Action;
  navigationMode?: string;
}

const forgotPin: Action = {
  type: 'KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP',
  loginType: 'LOGIN_NOT_REQUIRED',
  params: { authFactorRequestId: null },
  tracking: {},
};

/** The digits, and at the bottom the buttons. */
export function MPINInput({ mpinPageData, mpinPageType, retAction, navigationMode }: Props) {
  const { maxLength, maxRetries } = mpinPageData.mpinInputProps;
  const length = maxLength || 4;
  const { handler, actionState } = useActionHandler();
  const isOnline = useInternetConnectionStatus();
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  const { pin, error, isComplete, isClosed, change, submit } = usePinEntry(
    mpinPageType,
    { length, attempts: maxRetries || 3 },
    { isOnline, retAction, navigationMode, handler },
  );
  const isReady = isComplete && !error;

  function openKeyboard() {
    // On Android a closed keyboard leaves the field focused, and focusing it again does nothing.
    if (!Keyboard.isVisible()) {
      field.current?.blur();
    }
    field.current?.focus();
  }

  return (
    <>
      <View style={styles.entry}>
        <Pressable aria-label="App PIN" disabled={isClosed} onPress={openKeyboard}>
          <PinDots length={length} entered={pin.length} hasError={error !== ''} />
        </Pressable>
        <TextInput
          ref={field}
          aria-label="App PIN digits"
          style={styles.field}
          value={pin}
          onChangeText={change}
          onSubmitEditing={submit}
          submitBehavior="submit"
          editable={!isClosed}
          autoFocus
          secureTextEntry
          caretHidden
          contextMenuHidden
          keyboardType="number-pad"
          inputMode="numeric"
          returnKeyType="done"
          maxLength={length}
          autoComplete="off"
          autoCorrect={false}
          autoCapitalize="none"
          allowFontScaling={false}
        />
        {error !== '' && (
          <TesselTextView
            aria-live="polite"
            variant={TypographyVariant.Body2}
            weight={FontWeight.Regular}
            style={styles.error}
          >
            {error}
          </TesselTextView>
        )}
      </View>
      <View style={styles.buttons}>
        <TesselButton
          value={isReady ? MPINPageEnabledButtonValue : MPINPageDisabledButtonValue}
          isDisabled={!isReady || isClosed}
          onClick={submit}
        />
        {mpinPageType === 'EnterMPINPage' && (
          <TesselButton
            value={ForgotMPINButtonValue}
            isLoading={actionState.isLoading}
            onClick={() => void handler(forgotPin)}
          />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  entry: { flexGrow: 1, paddingTop: 16, paddingBottom: 24 },
  // It takes the keystrokes; the dots show them.
  field: { position: 'absolute', top: 16, left: 0, width: 1, height: 1, opacity: 0 },
  error: { color: tesselColors.error[500] },
  buttons: { gap: 20 },
});
