import type { ComponentType } from 'react';
import type { Transaction } from '@/db/tables';

export interface LastTransactionCardProps {
  transaction: Transaction;
  /** Opens the list of all payments between the user and the payee. */
  onPress: () => void;
}

let cardView: ComponentType<LastTransactionCardProps> | undefined;

/** Registers the card that shows the last transaction with a payee. Later calls are ignored. */
export function registerLastTransactionCard(view: ComponentType<LastTransactionCardProps>): void {
  cardView ??= view;
}

export const findLastTransactionCard = () => cardView;
