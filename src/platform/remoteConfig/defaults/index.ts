/** The built-in value of every remote setting. */
export * from './paymentSettings';
export * from './appSettings';
export * from './networkSettings';
export * from './contactSettings';
export * from './syncSettings';
export * from './scanSettings';
export * from './upiLiteSettings';
export * from './singleValues';
