import { vi } from 'vitest';

// The package ships files that only the app's own bundler can read.
export default { show: vi.fn() };
