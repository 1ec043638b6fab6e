import { type AbortableTask, withTimeout } from '@/platform/withTimeout';

export const AUTH_TIMEOUT_MS = 8000;

export const withAuthTimeout = <T>(task: AbortableTask<T>) => withTimeout(AUTH_TIMEOUT_MS, task);
