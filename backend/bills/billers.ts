/** A company whose bills can be paid in the app. */
export interface Biller {
  id: string;
  /** The company's product. The home page shows it as the biller's title. */
  service: string;
  name: string;
  /** The UPI address that gets the money. */
  vpa: string;
  /** Merchant category code. */
  mcc: string;
  /** Path of the icon on the asset host. */
  icon: string;
  iconBackground: string;
  customerNumber: CustomerNumber;
  /** The lowest and the highest amount of a bill, in rupees. */
  amounts: readonly [number, number];
}

/** The number by which a biller knows its customers. */
interface CustomerNumber {
  label: string;
  /** Shown above the field. In most cases it tells where the number is found. */
  hint: string;
  /** Matches the number in capitals and without spaces. */
  pattern: RegExp;
  example: string;
  /** The error message for a number that doesn't match. */
  refusal: string;
  hasLetters?: boolean;
}

export const electricity: Biller = {
  id: 'electricity',
  service: 'Electricity',
  name: 'City Power',
  vpa: 'citypower@kavora',
  mcc: '4900',
  icon: 'bbps/flash.png',
  iconBackground: '#FEF0C7',
  customerNumber: digits('Consumer number', '1042778190'),
  amounts: [600, 2400],
};

export const broadband: Biller = {
  id: 'broadband',
  service: 'Broadband',
  name: 'City Fibre',
  vpa: 'cityfibre@kavora',
  mcc: '4899',
  icon: 'bbps/bill_broadband.png',
  iconBackground: '#EBE9FE',
  customerNumber: digits('Account number', '70315562'),
  amounts: [499, 1299],
};

/** All billers, in the order in which the home page shows them. */
export const billers: readonly Biller[] = [
  electricity,
  {
    id: 'gas',
    service: 'Gas',
    name: 'City Gas',
    vpa: 'citygas@kavora',
    mcc: '4900',
    icon: 'bbps/bill_gas.png',
    iconBackground: '#FFEAD5',
    customerNumber: digits('Customer number', '530048172'),
    amounts: [350, 1100],
  },
  {
    id: 'water',
    service: 'Water',
    name: 'City Water',
    vpa: 'citywater@kavora',
    mcc: '4900',
    icon: 'bbps/bill_water.png',
    iconBackground: '#D1E9FF',
    customerNumber: digits('Connection number', '2260914'),
    amounts: [120, 680],
  },
  broadband,
  {
    id: 'fastag',
    service: 'FASTag',
    name: 'City Tolls',
    vpa: 'citytolls@kavora',
    mcc: '4784',
    icon: 'bbps/bill_fastag.png',
    iconBackground: '#D1FADF',
    customerNumber: {
      label: 'Vehicle number',
      hint: 'Pay the tolls of your vehicle',
      pattern: /^[A-Z]{2}\d{1,2}[A-Z]{1,3}\d{4}$/,
      example: 'KA01AB1234',
      refusal: 'Enter a vehicle number, such as KA01AB1234',
      hasLetters: true,
    },
    amounts: [150, 900],
  },
];

export const billerWithId = (id: unknown) => billers.find((one) => one.id === id);

function digits(label: string, example: string): CustomerNumber {
  const { length } = example;
  const pattern = new RegExp(`^\\d{${length}}$`);
  const hint = 'Your number is at the top of every bill';
  return {
    label,
    hint,
    pattern,
    example,
    refusal: `The ${label.toLowerCase()} has ${length} digits`,
  };
}
