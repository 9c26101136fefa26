/** A company whose bills are paid here. */
export interface Biller {
  id: string;
  /** What it sells, as home names it. */
  service: string;
  name: string;
  /** Who gets the money. */
  vpa: string;
  /** Merchant category */
  mcc: string;
  /** On the asset host, and what it stands on. */
  icon: string;
  ground: string;
  customerNumber: CustomerNumber;
  /** Rupees, the least and the most that a bill comes to. */
  amounts: readonly [number, number];
}

/** How a biller tells its customers apart. */
interface CustomerNumber {
  label: string;
  /** Says where people find it. */
  place: string;
  /** Without the spaces that people write in it. */
  pattern: RegExp;
  example: string;
  /** Says what is wrong with a number that doesn't match. */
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
  ground: '#FEF0C7',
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
  ground: '#EBE9FE',
  customerNumber: digits('Account number', '70315562'),
  amounts: [499, 1299],
};

/** In the order of home. */
export const billers: readonly Biller[] = [
  electricity,
  {
    id: 'gas',
    service: 'Gas',
    name: 'City Gas',
    vpa: 'citygas@kavora',
    mcc: '4900',
    icon: 'bbps/bill_gas.png',
    ground: '#FFEAD5',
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
    ground: '#D1E9FF',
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
    ground: '#D1FADF',
    customerNumber: {
      label: 'Vehicle number',
      place: 'Pay the tolls of your vehicle',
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
  const place = 'Your number is at the top of every bill';
  return {
    label,
    place,
    pattern,
    example,
    refusal: `The ${label.toLowerCase()} has ${length} digits`,
  };
}
