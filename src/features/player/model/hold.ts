/** Whether the player can play, must wait, or got no films. */
export type PlayerHold = 'wait' | 'play' | 'videosFailed';

type Facts = { hasDay: boolean; pagesReady: boolean; videos: { isFetching: boolean } };

export function playerHold({ hasDay, pagesReady, videos }: Facts): PlayerHold {
  if (!hasDay) return 'wait';
  if (pagesReady) return 'play';
  return videos.isFetching ? 'wait' : 'videosFailed';
}
