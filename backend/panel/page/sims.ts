import type { Phone } from '../../../src/native/simulated/phone.ts';
import { button, row, textField, toggle } from './dom.ts';
import type { Section } from './section.ts';

type Sim = Phone['modules']['DeviceModule']['state']['sims'][number];

const SLOTS = [0, 1];

/** What a slot held last, so that a card that was taken out can be put back. */
const taken = new Map<number, Sim>();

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
      taken.set(slot, sim);
    }
    put(isIn ? (taken.get(slot) ?? newSim(slot)) : undefined);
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
  return { name: 'Vi', number: `91900000000${slot}`, simSlotIndex: slot, ssid: slot + 1 };
}

interface Sms {
  senderId: string;
  text: string;
}

/** The backend's last message: it lies ready in the fields. */
let offered: Sms = { senderId: '', text: '' };
/** What the person typed over it. It gives way to a newer message once it has arrived. */
let own: (Sms & { hasArrived: boolean }) | undefined;

/** Takes up what the backend has sent since. */
export async function readLastSms(): Promise<void> {
  const { lastSms } = (await (await fetch('/dev/control')).json()) as { lastSms?: Sms };
  if (lastSms && (lastSms.text !== offered.text || lastSms.senderId !== offered.senderId)) {
    offered = lastSms;
    own = own?.hasArrived ? undefined : own;
  }
}

/** Lets an SMS arrive. */
export const smsSection: Section = {
  title: 'SMS',
  shows: () => offered,
  draw: ({ modules: { DeviceModule, OTPCaptureModule } }) => {
    const { senderId, text } = own ?? offered;
    const senderField = textField('Sender', senderId, keep);
    const textOfSms = textField('Text', text, keep);
    const typed = (): Sms => ({ senderId: senderField.value, text: textOfSms.value });

    function keep() {
      const sms = typed();
      own = sms.senderId || sms.text ? { ...sms, hasArrived: false } : undefined;
      if (!own) {
        senderField.value = offered.senderId;
        textOfSms.value = offered.text;
      }
    }
    const receive = button('Receive', () => {
      DeviceModule.change({ sms: typed() });
      own = own && { ...own, hasArrived: true };
    });
    const fail = button(
      'Capture fails',
      () => OTPCaptureModule.raise('captureFails'),
      'The phone can’t read the code that the app waits for',
    );
    return [row(senderField, textOfSms, receive), row(fail)];
  },
};
