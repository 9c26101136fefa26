import { createSlice, original, type PayloadAction } from '@reduxjs/toolkit';
import { userSignedOut } from '@/session/session';
import type { MobileToVpaEntry } from './MobileToVpaEntry';
import type { PayeeStaticDetails } from './PayeeStaticDetails';

/** A payee whom the user has paid. */
export interface RecentPayeeEntry extends PayeeStaticDetails {
  /** As the phone book names them, which goes before `name`. */
  contactName?: string;
}

/** A mobile number to which the user has paid. */
export interface SuggestedContactEntry extends MobileToVpaEntry {
  contactName?: string;
  name?: string;
}

/** Whom the user paid last, oldest first: payees by VPA, contacts by mobile number. */
interface RecentPayeesState {
  recentPayees?: ReadonlyMap<string, RecentPayeeEntry>;
  suggestedContacts?: ReadonlyMap<string, SuggestedContactEntry>;
}

const initialState: RecentPayeesState = {};

export const RecentPayeesSlice = createSlice({
  name: 'RecentPayees',
  initialState,
  reducers: {
    writeRecentPayee: changing(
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

    writeRecentContact: changing(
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

    /** Takes over how the phone book names the contacts now. */
    syncContactsNamesInSuggestedContacts: changing(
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

/** A reducer that makes a new state: drafts have no maps. */
function changing<Payload>(
  change: (state: RecentPayeesState, payload: Payload) => RecentPayeesState,
) {
  return (draft: object, { payload }: PayloadAction<Payload>) =>
    change(original(draft) as RecentPayeesState, payload);
}

/**
 * Puts an entry at the end, under the name that the contact had before if none comes with it. Each
 * entry pushes out one other at most, so a smaller maximum takes effect step by step.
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
