export { OldWorkoutsTab as default } from '@/shell/oldTabs';
