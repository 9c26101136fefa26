import type { ComponentType } from 'react';
import type { Transaction } from '@/db/tables';

interface CardProps {
  transaction: Transaction;
  payeeVpa: string;
  payeeName: string;
  /** Where the payee was given by a number. */
  payeeContactNumber?: string;
  /** Opens all that the user and the payee have paid each other. */
  onPress: () => void;
}

let cardView: ComponentType<CardProps> | undefined;

/** The ledger brings the card that tells of the last transaction with a payee. The first one stays. */
export function registerLastTransactionCard(view: ComponentType<CardProps>): void {
  cardView ??= view;
}

export const findLastTransactionCard = () => cardView;
