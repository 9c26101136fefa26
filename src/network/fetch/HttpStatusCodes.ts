/** Statuses by which the backend and its gateway steer the app. */
export const HttpStatusCodes = {
  UNAUTHORIZED: 401,
  /** The access token has expired: the same request again, with the refresh token. */
  AAPI_KORVEL_REFRESH_CODE: 206,
  TOO_MANY_REQUESTS: 429,
  /** The gateway refuses the request. */
  UNASSIGNED_FROM_AAPI_NGINX: 433,
} as const;
