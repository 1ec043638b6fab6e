/** Does nothing on Android, where `useHardwareBackHandler` handles the back button of the device. */
export function useBrowserBackHandler(_onBack: () => void, _isActive: boolean) {}
