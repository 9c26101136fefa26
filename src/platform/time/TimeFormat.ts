import { sameText } from '@/platform/text/sameText';

/** How a countdown is written: "ex" stands for unit letters. */
export const TimeFormat = sameText(
  'HH_MM_SS',
  'hh_mm_ss',
  'HH_MM_SS_ex',
  'hh_mm_ss_ex',
  'hh_ex_mm_ex_ss_ex',
  'dd_ex_hh_ex_mm_ex_ss_ex',
);
export type TimeFormat = keyof typeof TimeFormat;

/** Whether unit letters follow each part, only the whole text, or nothing. */
export const ExtensionFormat = sameText('Each', 'Suffix', 'None');
export type ExtensionFormat = keyof typeof ExtensionFormat;
