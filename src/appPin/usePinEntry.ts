import { useState } from 'react';
import type { MPINPageTypes } from '@/navigation/MPINPageTypes';
import type { PinVisit } from './PinVisit';
import { submissions } from './submissions';

export interface PinEntry {
  pin: string;
  error: string;
  isComplete: boolean;
  /** No attempts are left on this visit. */
  isClosed: boolean;
  change: (text: string) => void;
  submit: () => void;
}

/** The digits on one PIN page, and what became of them. */
export function usePinEntry(
  page: MPINPageTypes,
  { length, attempts }: { length: number; attempts: number },
  visit: Omit<PinVisit, 'attemptsLeft'>,
): PinEntry {
  const [pin, setPin] = useState('');
  const [error, setError] = useState('');
  const [attemptsLeft, setAttemptsLeft] = useState(attempts);
  const [isSubmitting, setSubmitting] = useState(false);
  const isClosed = attemptsLeft === 0;
  const isComplete = pin.length === length;

  async function submit() {
    setSubmitting(true);
    try {
      const refusal = await submissions[page](pin, { ...visit, attemptsLeft });
      if (refusal) {
        setAttemptsLeft(refusal.attemptsLeft);
        setError(refusal.error ?? '');
      }
    } finally {
      setSubmitting(false);
    }
  }

  return {
    pin,
    error,
    isComplete,
    isClosed,
    change: (text) => {
      if (!isClosed && !isSubmitting && text.length <= length && /^[0-9]*$/.test(text)) {
        setPin(text);
        setError('');
      }
    },
    submit: () => {
      if (isComplete && !isSubmitting && !isClosed && !error) {
        void submit();
      }
    },
  };
}
