import { type Work, within } from '@/platform/within';

export const AUTH_TIMEOUT_MS = 8000;

export const withAuthTimeout = <T>(work: Work<T>) => within(AUTH_TIMEOUT_MS, work);
