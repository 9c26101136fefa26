import { ExtensionFormat, TimeFormat } from './TimeFormat';

interface Parts {
  days: number;
  hours: number;
  minutes: number;
  seconds: number;
}

const shapes: Record<TimeFormat, { isFull: boolean; extension: ExtensionFormat }> = {
  HH_MM_SS: { isFull: false, extension: ExtensionFormat.None },
  hh_mm_ss: { isFull: true, extension: ExtensionFormat.None },
  HH_MM_SS_ex: { isFull: false, extension: ExtensionFormat.Suffix },
  hh_mm_ss_ex: { isFull: false, extension: ExtensionFormat.None },
  hh_ex_mm_ex_ss_ex: { isFull: false, extension: ExtensionFormat.None },
  dd_ex_hh_ex_mm_ex_ss_ex: { isFull: true, extension: ExtensionFormat.Each },
};

const extend: Record<ExtensionFormat, (text: string, parts: Parts) => string> = {
  None: (text) => text,
  Suffix: (text, parts) => text + largestUnit(parts),
  Each: (text) => {
    const [days, hours, minutes, seconds] = text.split(':');
    return `${days}d : ${hours}h : ${minutes}m : ${seconds}s`;
  },
};

/** A countdown text; a duration below one second has none, except where every part is shown. */
export function convertMillisecondsToFormat(duration: number, format: TimeFormat): string {
  const { isFull, extension } = shapes[format];
  const parts = split(duration > 0 ? duration : 0);
  return extend[extension](join(parts, isFull), parts);
}

function split(duration: number): Parts {
  const seconds = Math.floor(duration / 1000);
  return {
    days: Math.floor(seconds / 86400),
    hours: Math.floor(seconds / 3600) % 24,
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
  };
}

/** Leading parts of 0 are left out, and an hour of 0 always, unless the text is to be full. */
function join({ days, hours, minutes, seconds }: Parts, isFull: boolean): string {
  const none = isFull ? '00 : ' : '';
  let text = days > 0 ? `${twoDigits(days)}${days < 10 ? ' : ' : ' :'}` : none;
  text += hours > 0 ? `${twoDigits(hours)}:` : none;
  text += minutes > 0 || text ? `${twoDigits(minutes)}:` : '';
  text += seconds > 0 || text ? twoDigits(seconds) : '';
  return text;
}

function largestUnit({ hours, minutes, seconds }: Parts): string {
  if (hours > 0) {
    return ' h';
  }
  if (minutes > 0) {
    return ' m';
  }
  return seconds > 0 ? ' s' : '';
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}
