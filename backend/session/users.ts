export interface User {
  accountId: string;
  mobileNumber: string;
  firstName: string;
  lastName: string;
  email: string;
  /** The user's phone and SIM are bound, so UPI works. */
  isUPISessionActive: boolean;
}

export function createUsers(): User[] {
  return [
    {
      accountId: '5f0c1c52-7a0e-4a8e-9a55-3d1c8f6b0001',
      mobileNumber: '9000000001',
      firstName: 'Asha',
      lastName: 'Rao',
      email: 'asha.rao@example.com',
      isUPISessionActive: true,
    },
    {
      accountId: '5f0c1c52-7a0e-4a8e-9a55-3d1c8f6b0002',
      mobileNumber: '9000000002',
      firstName: 'Kabir',
      lastName: 'Sen',
      email: 'kabir.sen@example.com',
      isUPISessionActive: false,
    },
  ];
}
