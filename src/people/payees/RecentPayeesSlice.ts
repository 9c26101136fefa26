import { createSlice, original, type PayloadAction } from '@reduxjs/toolkit';
import { userSignedOut } from '@/session/session';
import type { MobileToVpaEntry } from './MobileToVpaEntry';
import type { PayeeStaticDetails } from './PayeeStaticDetails';

/** A payee whom the user has paid. */
export interface RecentPayeeEntry extends PayeeStaticDetails {
  /** The name in the phone book. It takes precedence over `name`. */
  contactName?: string;
}

/** A mobile number that the user has paid to. */
export interface SuggestedContactEntry extends MobileToVpaEntry {
  contactName?: string;
  name?: string;
}

/**
 * The people whom the user paid last. The maps start with the oldest. Payees are found by their
 * VPA, and contacts by their mobile number.
 */
interface RecentPayeesState {
  recentPayees?: ReadonlyMap<string, RecentPayeeEntry>;
  suggestedContacts?: ReadonlyMap<string, SuggestedContactEntry>;
}

const initialState: RecentPayeesState = {};

export const RecentPayeesSlice = createSlice({
  name: 'RecentPayees',
  initialState,
  reducers: {
    writeRecentPayee: replacing(
      (
        state,
        payload: {
          dataEntry: RecentPayeeEntry;
          contactName?: string;
          recentPayeesMaxCount?: number;
        },
      ) => ({
        ...state,
        recentPayees: withNewest(
          state.recentPayees,
          payload.dataEntry.vpa,
          { ...payload.dataEntry, contactName: payload.contactName },
          payload.recentPayeesMaxCount ?? 7,
        ),
      }),
    ),

    writeRecentContact: replacing(
      (
        state,
        payload: {
          dataEntry: SuggestedContactEntry;
          contactName?: string;
          suggestedContactsMaxCount?: number;
        },
      ) => ({
        ...state,
        suggestedContacts: withNewest(
          state.suggestedContacts,
          payload.dataEntry.mobile,
          { ...payload.dataEntry, contactName: payload.contactName },
          payload.suggestedContactsMaxCount ?? 20,
        ),
      }),
    ),

    /** Updates the names of the contacts from the phone book. */
    syncContactsNamesInSuggestedContacts: replacing(
      (state, contacts: readonly { number: string; name?: string }[]) => {
        const suggestedContacts = new Map(state.suggestedContacts);
        for (const { number, name } of contacts) {
          const held = suggestedContacts.get(number);
          if (held) {
            suggestedContacts.set(number, { ...held, name: name || held.contactName });
          }
        }
        return state.suggestedContacts ? { ...state, suggestedContacts } : state;
      },
    ),
  },
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});

export const { writeRecentPayee, writeRecentContact, syncContactsNamesInSuggestedContacts } =
  RecentPayeesSlice.actions;

/** Creates a reducer that returns a new state. The usual drafts don't support maps here. */
function replacing<Payload>(
  change: (state: RecentPayeesState, payload: Payload) => RecentPayeesState,
) {
  return (draft: object, { payload }: PayloadAction<Payload>) =>
    change(original(draft) as RecentPayeesState, payload);
}

/**
 * Puts an entry at the end. If it has no contact name, it keeps the one that it had before. Each
 * call removes at most one old entry, so a smaller maximum takes effect step by step.
 */
function withNewest<Entry extends { contactName?: string }>(
  entries: ReadonlyMap<string, Entry> | undefined,
  key: string,
  entry: Entry,
  maxCount: number,
): ReadonlyMap<string, Entry> {
  const next = new Map(entries);
  next.delete(key);
  next.set(key, { ...entry, contactName: entry.contactName ?? entries?.get(key)?.contactName });
  const [oldest] = next.keys();
  if (entries && next.size > maxCount && oldest !== undefined) {
    next.delete(oldest);
  }
  return next;
}
