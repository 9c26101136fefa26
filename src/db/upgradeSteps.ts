/**
 * Builds the SQL that brings an existing database file from one layout to the next; the statements
 * are only put together here, not run. The list is made when the module loads, and it can call the
 * helpers further down because function declarations are hoisted, which arrow functions in
 * constants would not be. The steps are in ascending order of `to`, and each relies on the tables
 * and columns that earlier ones left behind. Versions may be skipped: the step after 3 leads to 5,
 * so the next version has to be read from `to`, not counted.
 */
interface UpgradeStep {
  /** The version of the file after this step. */
  to: number;
  /**
   * One SQL statement for each entry, to be run in this order. Step 2 adds `dirty` before it fills
   * it, step 7 adds `payeeBankName` before it indexes it, and step 10 has to drop `contact` before
   * it can create it again, which discards the stored rows.
   */
  statements: readonly string[];
}

/**
 * The steps from each released layout to the next one. Since files of these versions exist, steps
 * are never changed, and they don't use today's tables.
 */
export const upgradeSteps: readonly UpgradeStep[] = [
  {
    to: 2,
    statements: [addColumn('page', 'dirty', 'integer'), 'UPDATE "page" SET "dirty" = 0'],
  },
  { to: 3, statements: [addColumn('page', 'query_params', 'text')] },
  {
    to: 5,
    statements: [
      ...createTable(
        'mobileToVpaTable',
        {
          mobile: 'text',
          vpa: 'text',
          lastUsedAt: 'real',
          lastUpdatedAt: 'real',
          usedFrequency: 'real',
          digest: 'text',
          softTTL: 'real',
          hardTTL: 'real',
        },
        ['mobile'],
      ),
      ...createTable(
        'payeeDetailsDynamicDataTable',
        {
          successRate: 'real',
          vpa: 'text',
          bankStatusType: 'text',
          lastUpdatedAt: 'real',
          lastUsedAt: 'real',
          usedFrequency: 'real',
          digest: 'text',
          softTTL: 'real',
          hardTTL: 'real',
        },
        ['vpa'],
      ),
      ...createTable(
        'payeeDetailsStaticDataTable',
        {
          lastUpdatedAt: 'real',
          lastUsedAt: 'real',
          vpa: 'text',
          name: 'text',
          mcc: 'text',
          mobile: 'real',
          merchantVerified: 'integer',
          paymentMethodFilter: 'text',
          digest: 'text',
          softTTL: 'real',
          hardTTL: 'real',
        },
        ['vpa'],
      ),
      ...createTable(
        'payerAccountsDynamicDataTable',
        {
          bankAccountUniqueId: 'text',
          disableReason: 'text',
          enabled: 'integer',
          lastUpdatedAt: 'real',
          lastUsedAt: 'real',
          linked: 'integer',
          primary: 'integer',
          successRate: 'real',
          bankStatus: 'text',
          upiPinSet: 'integer',
          digest: 'text',
          softTTL: 'real',
          hardTTL: 'real',
        },
        ['bankAccountUniqueId'],
      ),
      ...createTable(
        'payerAccountsStaticDataTable',
        {
          lastUpdatedAt: 'real',
          bankAccountUniqueId: 'text',
          accountId: 'text',
          bankCode: 'text',
          bankName: 'text',
          bankAccountType: 'text',
          cbcCardId: 'text',
          cardId: 'text',
          maskedAccountNumber: 'text',
          upiPinLength: 'real',
          merchantDefault: 'integer',
          digest: 'text',
          softTTL: 'real',
          hardTTL: 'real',
        },
        ['bankAccountUniqueId'],
      ),
    ],
  },
  {
    to: 6,
    statements: createTable(
      'transaction',
      {
        amount: 'real',
        status: 'text',
        entryType: 'text',
        epochTimestamp: 'real',
        rewardsCashback: 'real',
        payeeVpa: 'text',
        payeeName: 'text',
        payeeBankMaskedAccountNumber: 'text',
        payerVpa: 'text',
        payerName: 'text',
        payerBankMaskedAccountNumber: 'text',
        transactionType: 'text',
        payeeContactNumber: 'text',
        paymentMethodType: 'text',
        metadata: 'text',
      },
      [
        'status',
        'entryType',
        'epochTimestamp',
        'rewardsCashback',
        'payeeName',
        'payeeBankMaskedAccountNumber',
        'payerName',
        'payerBankMaskedAccountNumber',
        'transactionType',
        'payeeContactNumber',
        'paymentMethodType',
      ],
    ),
  },
  {
    to: 7,
    statements: [
      addColumn('transaction', 'payeeBankName', 'text'),
      createIndex('transaction', 'payeeBankName'),
      addColumn('transaction', 'payeeBankCode', 'text'),
      addColumn('transaction', 'payerBankName', 'text'),
      createIndex('transaction', 'payerBankName'),
      addColumn('transaction', 'payerBankCode', 'text'),
    ],
  },
  {
    to: 8,
    statements: [
      addColumn('transaction', 'paymentSource', 'text'),
      createIndex('transaction', 'paymentSource'),
    ],
  },
  { to: 9, statements: [addColumn('payerAccountsStaticDataTable', 'bankAccountSubType', 'text')] },
  {
    to: 10,
    statements: [
      'DROP TABLE contact;',
      ...createTable(
        'contact',
        {
          number: 'text',
          displayName: 'text',
          photoUri: 'text',
          updatedAt: 'real',
          syncedAt: 'real',
          isWhitelisted: 'real',
          status: 'real',
          metadata: 'text',
          sanitizedNumber: 'text',
        },
        ['isWhitelisted', 'sanitizedNumber'],
      ),
    ],
  },
];

/**
 * SQLite accepts almost any word as a column type, so a misspelling would not fail there. This
 * union lets the compiler catch it in calls of `addColumn`.
 */
type SqlType = 'text' | 'real' | 'integer';

/** Returns the statements that create a table with its indexes. All columns allow null. */
export function createTable(
  name: string,
  columns: Readonly<Record<string, string>>,
  indexed: readonly string[],
): string[] {
  // `{ mobile: 'text' }` becomes `"mobile" text`, in the order of the object's keys. The quotes
  // are needed because `primary` is a keyword in SQL. Names are inserted as they are, so they must
  // not contain a double quote.
  const definitions = Object.entries(columns).map(([column, type]) => `"${column}" ${type}`);
  // The table comes first because its indexes need it. `id` is added here, so `columns` must not
  // list it again, or SQLite rejects the duplicate. With `indexed` as `['mobile']` the result has
  // two statements; with an empty list it has one.
  return [
    `CREATE TABLE "${name}" (${['"id" text PRIMARY KEY', ...definitions].join(', ')})`,
    ...indexed.map((column) => createIndex(name, column)),
  ];
}

/**
 * Adds a single column, since SQLite's ALTER TABLE takes no more than one at a time.
 */
function addColumn(table: string, column: string, type: SqlType): string {
  // There is no default, so rows that already exist get null in the new column. That is why step 2
  // follows up with an UPDATE.
  return `ALTER TABLE "${table}" ADD COLUMN "${column}" ${type}`;
}

/**
 * The index isn't unique, so several rows may share a value.
 */
function createIndex(table: string, column: string): string {
  // Index names must be unique in the whole database, not just in one table. Both payee tables
  // index `vpa`, so the table's name is part of the index name: `payeeDetailsStaticDataTable_vpa`.
  return `CREATE INDEX "${table}_${column}" ON "${table}" ("${column}")`;
}
