type Id = string | undefined;

/** All query keys. Invalidating a key also invalidates all longer keys that begin with it. */
export const qk = {
  programs: () => ['programs'] as const,
  program: (id: Id) => ['programs', id || 'none'] as const,
  programCategories: () => ['program-categories'] as const,
  activePrograms: () => ['active-programs'] as const,
  programHistory: () => ['active-programs', 'history'] as const,
  rewards: () => ['rewards'] as const,
  userRewards: () => ['user-rewards'] as const,
  userReward: (id: Id) => ['user-rewards', id || 'none'] as const,
  achievements: () => ['achievements'] as const,
  unseenAwards: () => ['achievements', 'unseen'] as const,
  liveDay: (id: Id) => ['live-day', id || 'none'] as const,
  signedVideoUrlsRoot: () => ['signed-video-urls'] as const,
  signedVideoUrls: (ids: readonly number[]) => ['signed-video-urls', ids.join(',')] as const,
  trainingMusic: (id: Id) => ['training-music', id ?? ''] as const,
  signedMusicUrls: (ids: readonly (string | number)[]) => ['signed-music-urls', ids.join(',')] as const,
  captions: (address: string) => ['captions', address] as const,
  experiment: (name: string) => ['experiment', name] as const,
  marketingConsent: () => ['marketing-consent'] as const,
  partnerBenefits: () => ['partner-benefits'] as const,
};
