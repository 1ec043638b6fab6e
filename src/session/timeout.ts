export const AUTH_TIMEOUT_MS = 8000;
export const AUTH_TIMEOUT_ERROR = 'auth_timeout';

/** Gives up waiting after eight seconds; the work goes on and its late result is dropped. */
export async function withAuthTimeout<T>(work: PromiseLike<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(AUTH_TIMEOUT_ERROR)), AUTH_TIMEOUT_MS);
  });
  try {
    return await Promise.race([work, limit]);
  } finally {
    clearTimeout(timer);
  }
}
