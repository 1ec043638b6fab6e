export { AwardScreen } from './AwardScreen';
export { badgeMediaUrl } from './api';
export { awardQueueHold } from './awardQueue';
export { BadgesScreen } from './BadgesScreen';
export { BadgeArt } from './components/BadgeArt';
export { BadgesSummary } from './components/BadgesSummary';
