import { createContext, use, type PropsWithChildren, type ReactNode } from 'react';
import type { PrimitiveCard } from '@/network/wire/card';

/** Turns a card's record into its view. */
export type CardFactory = (card: PrimitiveCard) => ReactNode;

/** The host of a form provides the function that draws the cards in it. */
export const CardFactoryContext = createContext<CardFactory | undefined>(undefined);

export function CardFactoryProvider({
  factory,
  children,
}: PropsWithChildren<{ factory: CardFactory | undefined }>) {
  return <CardFactoryContext value={factory}>{children}</CardFactoryContext>;
}

export function useCardMapper(): CardFactory | undefined {
  const factory = use(CardFactoryContext);
  if (!factory) {
    console.error('Please use Card Mapper inside CardFactoryProvider');
  }
  return factory;
}
