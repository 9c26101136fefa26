import { createContext, type PropsWithChildren } from 'react';
import { type Database, database } from './database';

export const DatabaseContext = createContext<Database | undefined>(undefined);

/** Hands the database to the view tree. */
export function DatabaseProvider({ children }: PropsWithChildren) {
  return <DatabaseContext value={database}>{children}</DatabaseContext>;
}
