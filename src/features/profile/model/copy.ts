/** The words of the profile. */
export const profileCopy = {
  docSwitch: { terms: 'Regulamin', privacy: 'Prywatność' },
};
