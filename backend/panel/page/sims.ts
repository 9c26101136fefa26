import type { Phone } from '../../../src/native/simulated/phone.ts';
import { backendView } from './backendClient.ts';
import { button, row, textField, toggle } from './dom.ts';
import type { Section } from './section.ts';

type Sim = Phone['modules']['DeviceModule']['state']['sims'][number];

const SLOTS = [0, 1];

/** The SIM cards that were taken out, by slot, so that they can be put back. */
const removedSims = new Map<number, Sim>();

export const simSection: Section = {
  title: 'SIM cards',
  shows: (phone) => phone.modules.DeviceModule.state.sims,
  draw: (phone) => SLOTS.map((slot) => simRow(phone, slot)),
};

function simRow({ modules: { DeviceModule } }: Phone, slot: number): HTMLElement {
  const sims = DeviceModule.state.sims;
  const sim = sims.find(({ simSlotIndex }) => simSlotIndex === slot);

  function put(next: Sim | undefined) {
    const others = DeviceModule.state.sims.filter(({ simSlotIndex }) => simSlotIndex !== slot);
    const inOrder = next
      ? [...others, next].sort((a, b) => a.simSlotIndex - b.simSlotIndex)
      : others;
    DeviceModule.change({ sims: inOrder });
  }

  const inserted = toggle(`SIM ${slot + 1}`, sim !== undefined, (isIn) => {
    if (sim) {
      removedSims.set(slot, sim);
    }
    put(isIn ? (removedSims.get(slot) ?? newSim(slot)) : undefined);
  });
  return sim
    ? row(
        inserted,
        textField('Operator', sim.name, (name) => put({ ...sim, name })),
        textField('Number', sim.number, (number) => put({ ...sim, number })),
      )
    : row(inserted, 'No card');
}

function newSim(slot: number): Sim {
  return { name: 'Vi', number: '', simSlotIndex: slot, ssid: slot + 1 };
}

/** Lets an SMS arrive. The fields already hold the last SMS that the backend has sent. */
export const smsSection: Section = {
  title: 'SMS',
  shows: () => backendView().lastSms,
  draw: ({ modules: { DeviceModule, OTPCaptureModule } }) => {
    const { lastSms } = backendView();
    const sender = textField('Sender', lastSms?.senderId ?? '', () => undefined);
    const text = textField('Text', lastSms?.text ?? '', () => undefined);
    const receive = button('Receive', () =>
      DeviceModule.change({ sms: { senderId: sender.value, text: text.value } }),
    );
    const fail = button(
      'Capture fails',
      () => OTPCaptureModule.raise('captureFails'),
      'The phone can’t read the code that the app waits for',
    );
    return [row(sender, text, receive), row(fail)];
  },
};
