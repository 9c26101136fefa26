/*
 * Lists sample text inputs for the gallery, each drawn in a working form with the values it would
 * send printed below. A record passes through `text`, which fills in defaults and wraps it in a
 * `FieldSample`. `focused` builds on that and moves the sample to a page with a button that leads
 * back. Changes in the form come back through `formValues` into the printed line.
 */
import { useNavigation } from '@react-navigation/native';
import { useState, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { TextBoxFieldValue } from '@/network/wire/form';
import { formValues, ZeniForm } from './ZeniForm';

/** Draws a field in a form of its own, and below it the values that the form would send. */
function FieldSample({ field }: { field: TextBoxFieldValue }) {
  // State keeps the same array for as long as the sample is shown. Each change in the form renders
  // the sample again through `setValues`, and a plain `[field]` would then hand the form a new
  // list of fields every time. A later change of the `field` prop has no effect.
  const [fields] = useState([field]);
  const [values, setValues] = useState({});
  const [pressed, setPressed] = useState('');
  return (
    <View>
      <ZeniForm.Form
        formId={field.name}
        fields={fields}
        onFormStateChange={(state) => setValues(formValues(state))}
        onClick={({ type }) => setPressed(`, pressed: ${type}`)}
      />
      <TextView variant="caption">{`Sent: ${JSON.stringify(values)}${pressed}`}</TextView>
    </View>
  );
}

function text(name: string, record: TextBoxFieldValue): GalleryEntry {
  // The record is spread last so that it can replace the defaults: the amount sample turns
  // `TEXT_BOX` into `CURRENCY`. The gallery entry itself gets the record without the defaults.
  const field: TextBoxFieldValue = { formFieldType: 'TEXT_BOX', name: 'text', ...record };
  return { name, record, draw: () => <FieldSample field={field} /> };
}

/** An input that takes the focus when it is shown, which is why it needs a page of its own. */
function focused(name: string, record: TextBoxFieldValue): GalleryEntry {
  const { draw, ...entry } = text(name, record);
  return { ...entry, ownScreen: true, draw: () => <OwnPage>{draw()}</OwnPage> };
}

/**
 * It has to be drawn inside a navigator, as `useNavigation` throws without one.
 */
function OwnPage({ children }: PropsWithChildren) {
  const { goBack } = useNavigation();
  return (
    <View style={styles.page}>
      {children}
      <TesselButton value={{ title: 'Close', buttonViewType: 'LINK' }} onClick={goBack} />
    </View>
  );
}

const info: TextBoxFieldValue['next'] = {
  value: {
    actionButtons: [
      { value: { title: '?', buttonViewType: 'LINK' }, action: { type: 'CLIENT_TOOLTIP' } },
    ],
  },
};
/**
 * `maskLength` counts the X's of `mask` but not the space. With 8 of 16 characters masked, 8
 * remain, which is the length of the value in the second sample.
 */
const card: TextBoxFieldValue = {
  label: 'Card',
  inputType: 'MASKED_NUMBER',
  mask: 'XXXX XXXX',
  maskLength: 8,
  maxCharacters: 16,
  specialCharIndices: [4, 8, 12],
};

export const gallery: GalleryEntry[] = [
  text('Text with a label', { label: 'Name' }),
  text('Text with a label, a placeholder and a text below it', {
    label: 'Remarks',
    placeholder: 'What is it for?',
    subText: 'The payee sees it',
  }),
  text('Text in a thick frame, in capitals', {
    label: 'PAN',
    viewType: 'OUTLINED',
    autoCapitalize: 'characters',
    maxCharacters: 10,
  }),
  text('Text on a line', { label: 'Name', viewType: 'FLAT', autoCapitalize: 'words' }),
  text('Text with a tooltip', {
    label: 'IFSC',
    viewType: 'TOOLTIP',
    next: info,
    tooltipText: { text: 'Eleven letters and digits, printed on your cheques' },
  }),
  text('Password', { label: 'Password', secureTextEntry: true }),
  text('Disabled text', { label: 'Name', value: 'Asha Rao', disabled: true }),
  text('Amount', {
    formFieldType: 'CURRENCY',
    inputType: 'CURRENCY',
    label: 'Amount',
    currencyType: 'RUPEES',
    value: '123456.50',
  }),
  focused('Number with a mask before it', { ...card, maskPosition: 'START' }),
  focused('Number with a mask after it, and a link', {
    ...card,
    maskPosition: 'END',
    value: '12345678',
    next: { value: { text: 'Scan' }, action: { type: 'SCAN' } },
  }),
  focused('Phone number', {
    label: 'Phone number',
    inputType: 'PHONE_PAD',
    value: '+91 98765 43210',
  }),
  focused('Text with a fixed text after it', {
    label: 'UPI ID',
    inputType: 'ADORNMENT',
    position: 'RIGHT',
    text: '@upi',
  }),
  focused('Text with a fixed text before it', {
    label: 'Handle',
    inputType: 'ADORNMENT',
    text: 'upi.me/',
  }),
];

const styles = StyleSheet.create({
  page: { flex: 1, gap: 16, padding: 20, paddingTop: 48, backgroundColor: tesselPalette.white },
});
