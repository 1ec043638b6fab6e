/** The browser has no safer place than its local storage. */
export const getSecret = async (key: string): Promise<string | null> => localStorage.getItem(key);

export const setSecret = async (key: string, value: string): Promise<void> => localStorage.setItem(key, value);

export const removeSecret = async (key: string): Promise<void> => localStorage.removeItem(key);
