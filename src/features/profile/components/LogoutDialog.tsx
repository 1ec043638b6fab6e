import { ConfirmDialog } from '@melvoras/design/kit';
import type { ComponentProps } from 'react';
import { profileCopy } from '../model/copy';

type LogoutDialogProps = Pick<ComponentProps<typeof ConfirmDialog>, 'visible' | 'onCancel' | 'onConfirm'>;

export const LogoutDialog = ({ visible = false, ...dialogProps }: LogoutDialogProps) => (
  <ConfirmDialog
    visible={visible}
    title={profileCopy.logoutTitle}
    message={profileCopy.logoutMessage}
    cancelLabel={profileCopy.logoutStay}
    confirmLabel={profileCopy.logoutGo}
    {...dialogProps}
  />
);
