type OptionalId = string | undefined;

/** All query keys. Invalidating a key also invalidates all longer keys that start with it. */
export const qk = {
  programs: () => ['programs'] as const,
  program: (programId: OptionalId) => ['programs', programId || 'none'] as const,
  programCategories: () => ['program-categories'] as const,
  activePrograms: () => ['active-programs'] as const,
  programHistory: () => ['active-programs', 'history'] as const,
  rewards: () => ['rewards'] as const,
  userRewards: () => ['user-rewards'] as const,
  userReward: (rewardId: OptionalId) => ['user-rewards', rewardId || 'none'] as const,
  achievements: () => ['achievements'] as const,
  unseenAwards: () => ['achievements', 'unseen'] as const,
  liveDay: (trainingId: OptionalId) => ['live-day', trainingId || 'none'] as const,
  signedVideoUrlsRoot: () => ['signed-video-urls'] as const,
  signedVideoUrls: (exerciseIds: readonly number[]) => ['signed-video-urls', exerciseIds.join(',')] as const,
  trainingMusic: (trainingId: OptionalId) => ['training-music', trainingId ?? ''] as const,
  signedMusicUrls: (trackIds: readonly (string | number)[]) => ['signed-music-urls', trackIds.join(',')] as const,
  captions: (captionsUrl: string) => ['captions', captionsUrl] as const,
  experiment: (experimentName: string) => ['experiment', experimentName] as const,
  marketingConsent: () => ['marketing-consent'] as const,
  partnerBenefits: () => ['partner-benefits'] as const,
};
