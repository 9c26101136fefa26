/** How the app was entered, when something other than its own icon started it. */
export interface AppEntryRequestContext {
  appEntryRequestType: 'INTENT_PAY' | 'DEEPLINK' | 'BRANCH_DEEPLINK_NO_LPA';
  entryRequestURL?: string;
}

/** The body of the user-state call. */
export interface UserStateRequest {
  deviceMetadata?: {
    /** Advertising id. */
    daId?: string;
  };
  appEntryRequestContext?: AppEntryRequestContext;
}
