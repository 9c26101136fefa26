import { check, type Permission, requestMultiple } from 'react-native-permissions';
import type { PhoneModule } from './PhoneModule';

export const permissions: PhoneModule<'Permissions'> = {
  calls: {
    // Names come from the server too; one that the system does not know is "unavailable".
    check: (permission) => check(permission as Permission),
    requestMultiple: (names) => requestMultiple(names as Permission[]),
  },
};
