/** The browser has no encrypted storage, so secrets are kept in its local storage. */
export const getSecret = async (key: string): Promise<string | null> => localStorage.getItem(key);

export const setSecret = async (key: string, value: string): Promise<void> => localStorage.setItem(key, value);

export const removeSecret = async (key: string): Promise<void> => localStorage.removeItem(key);
