import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { PermissionCard } from '@/network/wire/card';
import type { PermissionsListData } from '@/network/wire/showcase';
import { PermissionsListWidget } from './PermissionsListWidget';

function list(name: string, record: PermissionsListData): GalleryEntry {
  return { name, record, draw: () => <PermissionsListWidget widgetData={record} dataId={name} /> };
}

const permission = (permissionType: string, title: string, rest?: PermissionCard) => ({
  value: {
    type: 'PermissionCard',
    viewType: 'PERMISSION_CARD',
    permissionType,
    mandatory: true,
    title: { value: { text: title } },
    tagValue: { text: 'Needed' },
    ...rest,
  },
});

const submitButton: PermissionsListData['submitButton'] = {
  value: { title: 'Allow', buttonViewType: 'SOLID' },
  action: {
    type: 'CLIENT_COPY_TO_CLIPBOARD',
    params: { clipboardText: 'asha@upi', clipboardNudgeText: 'All permissions are there' },
  },
};

// A list with nothing to ask for would act by itself, so the camera is in each.
export const gallery: GalleryEntry[] = [
  list('One given, two to ask for', {
    renderableComponents: [
      permission('READ_PHONE_STATE', 'Phone', {
        description: { value: { text: 'To find the SIM card of your bank' } },
      }),
      permission('CAMERA', 'Camera'),
      permission('READ_CONTACTS', 'Contacts', { mandatory: false, tagValue: undefined }),
    ],
    submitButton,
  }),
  list('Long texts', {
    renderableComponents: [
      permission('CAMERA', 'Take pictures of the codes that you want to pay, in any light', {
        description: {
          value: { text: 'Nothing that the camera sees is kept, and nothing leaves your phone.' },
        },
        tagValue: { text: 'Needed for payments' },
      }),
    ],
    submitButton: {
      ...submitButton,
      value: { ...submitButton.value, title: 'Allow all that is needed to pay from this phone' },
    },
  }),
  list('Without a button', { renderableComponents: [permission('CAMERA', 'Camera')] }),
];
