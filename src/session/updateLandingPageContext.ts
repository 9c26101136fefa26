import { createAsyncThunk } from '@reduxjs/toolkit';
import type { LandingPageContext } from '@/network/wire/LandingPageContext';
import { startService } from '@/platform/services/startService';
import { currentState } from '@/platform/store/storeRef';

/** Says where the app goes once it may; the user unlocks the app meanwhile, when that is asked. */
export const updateLandingPageContext = createAsyncThunk(
  'Auth/landingPageContext',
  (landing: LandingPageContext) => {
    if (landing.invokeBiometric && !currentState()?.Auth.authenticationState) {
      startService('authenticateUser');
    }
    return landing;
  },
);
