import { vi } from 'vitest';

// Replaces `react-native-toast-message` in the unit tests, because Vitest cannot load the files of that package.
export default { show: vi.fn() };
