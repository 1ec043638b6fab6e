export function OldWorkoutsTab() {
  return null;
}

export function OldRewardsTab() {
  return null;
}
