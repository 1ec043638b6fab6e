import type { ComponentProps } from 'react';
import type { ProfileSound } from '../model/types';
import type { ProfileScreen } from '../ProfileScreen';
import type { YourRewardsScreen } from '../YourRewardsScreen';

// Each design of a screen shows the same records.

export type ProfileDesignProps = Pick<
  ComponentProps<typeof ProfileScreen>,
  'person' | 'stats' | 'reminders' | 'loading' | 'offline' | 'onNavigate'
> & { sound: ProfileSound };

export type RewardsDesignProps = Pick<
  ComponentProps<typeof YourRewardsScreen>,
  'rewards' | 'toEarn' | 'loading' | 'offline' | 'onBack' | 'onNavigate'
>;
