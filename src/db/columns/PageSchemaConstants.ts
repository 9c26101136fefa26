/**
 * Column names of stored pages, in snake case unlike the contact columns.
 */
export const PageSchemaConstants = {
  UpdatedAt: 'updated_at',
  URL: 'url',
  SoftTTL: 'soft_ttl',
  HardTTL: 'hard_ttl',
  BackTTL: 'back_ttl',
  Data: 'data',
  RequestContext: 'request_context',
  QueryParams: 'query_params',
  Dirty: 'dirty',
} as const;
