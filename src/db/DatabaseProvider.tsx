/*
 * Hands the shared database object to React components through a context, which is undefined
 * outside the provider.
 */
import { createContext, type PropsWithChildren } from 'react';
import { database, type Database } from './database';

const DatabaseContext = createContext<Database | undefined>(undefined);

/** Provides the database to all views. */
export function DatabaseProvider({ children }: PropsWithChildren) {
  return <DatabaseContext value={database}>{children}</DatabaseContext>;
}
