import { createContext, type PropsWithChildren } from 'react';
import { database, type Database } from './database';

const DatabaseContext = createContext<Database | undefined>(undefined);

/** Hands the database to the view tree. */
export function DatabaseProvider({ children }: PropsWithChildren) {
  return <DatabaseContext value={database}>{children}</DatabaseContext>;
}
