import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import type { AppStateName } from '@/native/contracts/appState';
import type { PermissionResult } from '@/native/contracts/permissions';
import { loadAs } from '@/testing/phoneVariants';

const names = { android: 'android.permission.READ_CONTACTS', ios: 'ios.permission.CONTACTS' };
const ravi = { id: '1', name: 'Ravi', number: '+91 98765 00001' };

/** Opens a picker on a phone of the given system. */
async function open(system: 'android' | 'ios', before: PermissionResult = 'denied') {
  const { phone, store, Provider, useContactPermission } = loadAs(system, () => ({
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
    ...(require('@/app/store') as typeof import('@/app/store')),
    ...(require('react-redux') as typeof import('react-redux')),
    ...(require('./useContactPermission') as typeof import('./useContactPermission')),
  }));
  phone.modules.Permissions.change({ results: { [names[system]]: before } });
  phone.answer('ContactsModule', 'fetchUserContacts', JSON.stringify([ravi]));
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>{children}</Provider>
  );
  const { result } = await renderHook(useContactPermission, { wrapper });
  await act(() => new Promise(setImmediate));
  const goTo = (place: AppStateName) => phone.modules.AppStateMonitor.change({ place });
  return {
    phone,
    picker: result,
    loaded: () => [...store.getState().Contacts.contacts.values()],
    press: () =>
      act(async () => {
        result.current.onAllowPermissionPress();
        await new Promise(setImmediate);
      }),
    comeBack: () =>
      act(async () => {
        goTo('background');
        goTo('active');
        await new Promise((resolve) => setTimeout(resolve, 250));
      }),
  };
}

test.each([
  ['android', 'granted', true],
  ['android', 'limited', false],
  ['ios', 'granted', true],
  ['ios', 'limited', true],
  ['ios', 'denied', false],
] as const)(
  'on %s with the permission "%s", contacts are loaded without asking: %s',
  async (system, before, has) => {
    const { phone, picker, loaded, press } = await open(system, before);
    const expected = {
      hasPermission: has,
      hasCheckedForPermission: true,
      isFetchingContacts: !has,
    };
    expect(picker.current).toMatchObject(expected);
    expect(loaded()).toEqual(has ? [ravi] : []);
    expect(phone.calls('Permissions', 'requestMultiple')).toEqual([]);

    phone.answer('Permissions', 'requestMultiple', { [names[system]]: before });
    await press();
    expect(picker.current).toMatchObject({ hasPermission: has, showPermissionsSheet: false });
  },
);

test('contacts are loaded after the user has granted the permission in the settings', async () => {
  const { phone, picker, loaded, press, comeBack } = await open('android');
  const answer = (result: PermissionResult) =>
    phone.answer('Permissions', 'requestMultiple', { [names.android]: result });

  answer('blocked');
  await press();
  expect(picker.current.showPermissionsSheet).toBe(true);
  answer('blocked');
  await comeBack();
  expect(picker.current.showPermissionsSheet).toBe(true);
  answer('granted');
  await comeBack();
  expect(picker.current).toMatchObject({ hasPermission: true, showPermissionsSheet: false });
  expect(loaded()).toEqual([ravi]);
});

test('a new permission and new contacts are noticed when the app is in front again', async () => {
  const { phone, loaded, comeBack } = await open('android');
  phone.modules.Permissions.change({ results: { [names.android]: 'granted' } });
  await comeBack();
  expect(loaded()).toEqual([ravi]);
  expect(phone.calls('Permissions', 'requestMultiple')).toEqual([]);

  const meera = { id: '2', name: 'Meera', number: '9876500002' };
  phone.answer('ContactsModule', 'fetchUserContacts', JSON.stringify([ravi, meera]));
  await comeBack();
  expect(loaded()).toEqual([ravi, meera]);
});

test('a user who has refused to open the settings isn’t asked again on each return', async () => {
  const { phone, picker, press, comeBack } = await open('android');
  phone.modules.Permissions.change({ results: { [names.android]: 'blocked' } });
  await press();
  expect(picker.current.showPermissionsSheet).toBe(true);
  await act(async () => picker.current.onPermissionsBottomSheetClose());
  await comeBack();
  expect(picker.current.showPermissionsSheet).toBe(false);
});
