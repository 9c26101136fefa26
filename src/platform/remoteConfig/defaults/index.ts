/** The built-in value of every remote setting. */
export * from './appSettings';
export * from './contactSettings';
export * from './networkSettings';
export * from './paymentSettings';
export * from './scanSettings';
export * from './syncSettings';
export * from './upiLiteSettings';
