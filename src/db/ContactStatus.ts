/** The bits of a contact's status. */
export const ContactStatus = { ACTIVE: 1, DELETED: 2 } as const;

export const ContactStatusUtils = {
  isActive: (status: number | null) => has(status, ContactStatus.ACTIVE),
  isDeleted: (status: number | null) => has(status, ContactStatus.DELETED),
};

function has(status: number | null, flag: number): boolean {
  // A null status counts as 0 and has neither bit, while 3 & 2 gives 2, so status 3 is deleted
  // too.
  return ((status ?? 0) & flag) === flag;
}
