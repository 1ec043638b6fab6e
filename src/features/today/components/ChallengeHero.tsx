import { HeroPhoto, StatusPill } from '@melvoras/design/kit';
import { challengeStatus, shortTitle, today } from '../model/copy';
import type { TodayChallenge } from '../model/types';

type Props = {
  challenge: TodayChallenge;
  /** Before the title of the challenge. */
  eyebrow?: string;
};

/** The live room is open: nothing else matters more now. */
export function ChallengeHero({ challenge, eyebrow }: Props) {
  const { title, status, trainer, time, when, cover, coverTop } = challenge;
  const copy = today.challenge;
  return (
    <HeroPhoto
      source={cover}
      focus={{ top: coverTop ?? '12%' }}
      ratio={0.4}
      smallRatio={0.36}
      breathe
      pill={status === 'live' && <StatusPill tone="live">{copy.livePill}</StatusPill>}
      eyebrow={[eyebrow, shortTitle(title)].filter(Boolean).join(' · ')}
      title={challengeStatus(challenge)}
      facts={status === 'live' ? copy.liveFacts(trainer.name) : copy.openFacts(time ?? when)}
    />
  );
}
