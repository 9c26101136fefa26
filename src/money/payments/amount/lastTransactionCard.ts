import type { ComponentType } from 'react';
import type { Transaction } from '@/db/tables';

export interface LastTransactionCardProps {
  transaction: Transaction;
  /** Opens all that the user and the payee have paid each other. */
  onPress: () => void;
}

let cardView: ComponentType<LastTransactionCardProps> | undefined;

/** The ledger brings the card that tells of the last transaction with a payee. The first one stays. */
export function registerLastTransactionCard(view: ComponentType<LastTransactionCardProps>): void {
  cardView ??= view;
}

export const findLastTransactionCard = () => cardView;
