import type { PhoneBookEntry } from '../../contracts/contacts';
import { portrait } from './portrait';

/**
 * Returns the first entries of a phone book that is always the same. It starts with people whom the
 * development backend knows and with difficult entries, followed by ordinary ones. No number begins
 * with 987651, because those numbers belong to payees who are not contacts. Photos are JPEGs as
 * Base64 text.
 */
export function phoneBook(size: number): PhoneBookEntry[] {
  const ordinary = Array.from({ length: Math.max(0, size - special.length) }, (_, index) =>
    ordinaryEntry(index),
  );
  return [...special.slice(0, size), ...ordinary];
}

const special: readonly PhoneBookEntry[] = [
  { name: 'Ravi Menon', number: '+91 98765 00001' },
  { name: 'Meera Iyer', number: '098765 00002', photoUri: portrait },
  { name: 'Jane Smith', number: '+44 7911 123456' },
  { name: 'Office Landline', number: '022 2345 6789' },
  { name: 'Land Office', number: '98765 00005' },
  { name: 'Office Desk', number: '+91 98765 00006 ext. 12' },
  { name: 'Bank Helpline', number: '1930' },
  // The same person is saved twice.
  { name: 'Nisha Patel', number: '+919876500008' },
  { name: 'Nisha (new phone)', number: '98765-00008' },
  { name: 'मीरा देवी', number: '+91 98765 00010' },
  { name: 'அருண் குமார்', number: '9876500011' },
  { name: 'রিনা দাস', number: '9876500012' },
  { name: 'ਹਰਪ੍ਰੀਤ ਸਿੰਘ', number: '+91-98765-00013' },
  { name: 'محمد عارف', number: '9876500014' },
  { name: '李娜', number: '+86 139 1099 9888' },
  { name: 'José Álvarez', number: '(098765) 00016' },
  { name: 'Анна Петрова', number: '98765.00017' },
  { name: 'Mum ❤️', number: '+91 98765 00018' },
  // A number that was copied from a chat contains invisible characters.
  { name: 'Zoya Khan', number: '\u202A+91 98765 00004\u202C' },
  { name: '  Farhan Ali ', number: '9876500020' },
  { name: 'amit', number: '9876500021' },
  { name: 'AMIT SHARMA', number: '9876500022' },
  { name: "Siobhán O'Brien", number: '9876500023' },
  { name: '100% Fresh Dairy', number: '9876500024' },
  { name: '9876500025', number: '9876500025' },
  { name: 'Q', number: '9876500026' },
  {
    name: 'Venkatanarasimharajuvaripeta Subrahmanya Satyanarayana Murthy',
    number: '9876500027',
  },
  { name: 'Kabir Sen', number: '+91 90000 00002' },
  { name: 'Asha Rao', number: '+91 90000 00001' },
  { name: 'Tara Bose', number: '919876500003' },
];

/** First and last names for each script. */
const names = [
  [
    'Aarav Aditi Ananya Arjun Deepa Dev Divya Farah Gauri Harish Isha Jatin Kavya Kiran Lakshmi Manish Naveen Neha Omkar Pooja Rahul Rekha Rohan Sana Tanvi Uma Varun Vikram Yash Zara',
    'Agarwal Banerjee Bhat Chopra Das Desai Fernandes Gupta Hegde Jain Joshi Kapoor Kulkarni Kumar Malhotra Mehta Mishra Naidu Nair Pillai Rao Reddy Saxena Shah Singh Thomas Verma Yadav',
  ],
  ['अनिल कविता गीता दीपक नेहा प्रिया मोहन राजेश सुनीता', 'गुप्ता चौहान जोशी तिवारी पाटिल यादव वर्मा शर्मा'],
  ['கார்த்திக் செல்வி தமிழ் பிரியா முருகன் லதா வேலு', 'சுந்தரம் நாதன் பாலன் ராஜன் வேலன்'],
].map((lists) => lists.map((list) => list.split(' ')));

/** The scripts of successive entries, as positions in `names`. Most names use Latin letters. */
const scripts = [0, 0, 1, 0, 0, 2, 0];

const forms = [
  (number: string) => number,
  (number: string) => `+91 ${number.slice(0, 5)} ${number.slice(5)}`,
  (number: string) => `+91${number}`,
  (number: string) => `0${number.slice(0, 5)}-${number.slice(5)}`,
];

function ordinaryEntry(index: number): PhoneBookEntry {
  const [firstNames = [], lastNames = []] = names[pick(scripts, index)] ?? [];
  const number = String(7_000_000_000 + index * 654_321);
  return {
    name: `${pick(firstNames, index)} ${pick(lastNames, Math.floor(index / 7))}`,
    number: pick(forms, index)(number),
  };
}

function pick<Item>(list: readonly Item[], index: number): Item {
  return list[index % list.length] as Item;
}
