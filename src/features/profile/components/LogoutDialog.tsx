import { ConfirmDialog } from '@melvoras/design/kit';
import { profileCopy } from '../model/copy';

type Props = { visible?: boolean; onCancel?: () => void; onConfirm?: () => void };

export const LogoutDialog = ({ visible = false, onCancel, onConfirm }: Props) => (
  <ConfirmDialog
    visible={visible}
    title={profileCopy.logoutTitle}
    message={profileCopy.logoutMessage}
    cancelLabel={profileCopy.logoutStay}
    confirmLabel={profileCopy.logoutGo}
    onCancel={onCancel}
    onConfirm={onConfirm}
  />
);
