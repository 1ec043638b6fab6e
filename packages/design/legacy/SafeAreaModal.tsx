import { Modal, type ModalProps } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

/** A modal is a window of its own and measures its own edges. */
export const SafeAreaModal = ({ children, ...rest }: ModalProps) => (
  <Modal {...rest}>
    <SafeAreaProvider>{children}</SafeAreaProvider>
  </Modal>
);
