export { OldRewardsTab as default } from '@/shell/oldTabs';
