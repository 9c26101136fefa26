import { button, row, textField } from './dom.ts';
import type { Section } from './section.ts';

/** Lets an SMS arrive. */
export const smsSection: Section = {
  title: 'SMS',
  shows: () => null,
  draw: ({ modules: { DeviceModule } }) => {
    const sender = textField('Sender', '', () => undefined);
    const text = textField('Text', '', () => undefined);
    const receive = button('Receive', () =>
      DeviceModule.change({ sms: { senderId: sender.value, text: text.value } }),
    );
    return [row(sender, text, receive)];
  },
};
