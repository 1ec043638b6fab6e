import { type AbortableTask, withTimeout } from '@/platform/withTimeout';

export const AUTH_TIMEOUT_MS = 8000;

export const withAuthTimeout = <T>(work: AbortableTask<T>) => withTimeout(AUTH_TIMEOUT_MS, work);
