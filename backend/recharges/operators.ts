import type { BackendState } from '../BackendState.ts';

/** A mobile operator. */
export interface Operator {
  id: string;
  name: string;
  /** The name that gets the money. In names of payees, the app would write "BSNL" as "Bsnl". */
  payeeName: string;
  /** The UPI address that gets the money. */
  vpa: string;
  /** The path of the logo on the asset host. */
  logo: string;
}

export const operators: readonly Operator[] = [
  operator('AIRTEL', 'Airtel'),
  operator('JIO', 'Jio'),
  operator('VI', 'Vi'),
  operator('BSNL', 'BSNL', 'Bharat Sanchar'),
  operator('MTNL', 'MTNL', 'Mahanagar Telephone'),
];

/** The regions of India's phone network. */
export const circles = [
  'Andhra Pradesh',
  'Assam',
  'Bihar',
  'Delhi',
  'Gujarat',
  'Haryana',
  'Himachal Pradesh',
  'Jammu & Kashmir',
  'Karnataka',
  'Kerala',
  'Kolkata',
  'Madhya Pradesh',
  'Maharashtra',
  'Mumbai',
  'North East',
  'Odisha',
  'Punjab',
  'Rajasthan',
  'Tamil Nadu',
  'UP East',
  'UP West',
  'West Bengal',
] as const;

/**
 * Returns the operator and the circle of a number until the user chooses others. The operator of a
 * user is known from their SIM card. Everything else follows from the last two digits of the
 * number.
 */
export function networkOf(
  { users }: Pick<BackendState, 'users'>,
  mobileNumber: string,
): { operator: Operator; circle: string } {
  const [tens = 0, ones = 0] = mobileNumber.slice(-2).split('').map(Number);
  const simName = users.find((user) => user.mobileNumber === mobileNumber)?.simName?.toLowerCase();
  // BSNL and MTNL don't work in every circle.
  const inAllCircles = operators.slice(0, 3);
  return {
    operator:
      operators.find(({ name }) => simName?.startsWith(name.toLowerCase())) ??
      inAllCircles[(ones + 2) % inAllCircles.length]!,
    circle: circles[circles.indexOf('Karnataka') + tens]!,
  };
}

export const operatorWithId = (id: unknown) => operators.find((one) => one.id === id);

function operator(id: string, name: string, payeeName = `${name} prepaid`): Operator {
  const word = name.toLowerCase();
  return { id, name, payeeName, vpa: `${word}@kavora`, logo: `bbps/operators/${word}_square.png` };
}
