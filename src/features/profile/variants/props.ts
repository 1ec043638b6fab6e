import type { ComponentProps } from 'react';
import type { SoundSettings } from '../model/types';
import type { ProfileScreen } from '../ProfileScreen';
import type { YourRewardsScreen } from '../YourRewardsScreen';

// The design variants of a screen show the same data as the screen in the app, so they use the same props.

export type ProfileDesignProps = Pick<
  ComponentProps<typeof ProfileScreen>,
  'person' | 'stats' | 'reminders' | 'loading' | 'offline' | 'onNavigate'
> & { sound: SoundSettings };

export type RewardsDesignProps = Pick<
  ComponentProps<typeof YourRewardsScreen>,
  'rewards' | 'toEarn' | 'loading' | 'offline' | 'onBack' | 'onNavigate'
>;
