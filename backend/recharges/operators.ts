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

export const circles = [
  'Karnataka',
  'Delhi',
  'Mumbai',
  'Tamil Nadu',
  'Kerala',
  'Maharashtra',
  'Gujarat',
  'Punjab',
  'West Bengal',
  'Assam',
] as const;

/**
 * Derives the operator and the circle of a number from its last two digits. This applies until the
 * user chooses others.
 */
export function networkOf(mobileNumber: string): { operator: Operator; circle: string } {
  const [circle = 0, operator = 0] = mobileNumber.slice(-2).split('').map(Number);
  return {
    operator: operators[(operator + 4) % operators.length] ?? operators[0]!,
    circle: circles[circle] ?? circles[0],
  };
}

export const operatorWithId = (id: unknown) => operators.find((one) => one.id === id);

function operator(id: string, name: string, payeeName = `${name} prepaid`): Operator {
  const word = name.toLowerCase();
  return { id, name, payeeName, vpa: `${word}@kavora`, logo: `bbps/operators/${word}_square.png` };
}
