import { createSlice } from '@reduxjs/toolkit';
import { userSignedOut } from '@/session/session';

/** Whom the user paid last, oldest first: payees by VPA, contacts by mobile number. */
interface RecentPayeesState {
  recentPayees?: ReadonlyMap<string, unknown>;
  suggestedContacts?: ReadonlyMap<string, unknown>;
}

const initialState: RecentPayeesState = {};

export const RecentPayeesSlice = createSlice({
  name: 'RecentPayees',
  initialState,
  reducers: {},
  extraReducers: (builder) => {
    builder.addCase(userSignedOut, () => initialState);
  },
});
