import type { UserReward } from './reward';

/**
 * Events that the features listen to. They are needed because lower layers, such as `src/data`, can't import features.
 */
export type DataEvents = {
  signedOut: undefined;
  /** The user has left the plan or started it again. */
  planLeft: { programId: string };
  trainingSaved: { programId: string; trainingId: string };
  /** The last training of a plan was saved in the background. The app has not congratulated the user yet. */
  planFinished: { programId: string; claimedReward: UserReward | null };
};

type DataEventListener<EventName extends keyof DataEvents> = (payload: DataEvents[EventName]) => unknown;

const listenersByEvent: { [EventName in keyof DataEvents]: Set<DataEventListener<EventName>> } = {
  signedOut: new Set(),
  planLeft: new Set(),
  trainingSaved: new Set(),
  planFinished: new Set(),
};

export function onDataEvent<EventName extends keyof DataEvents>(
  eventName: EventName,
  listener: DataEventListener<EventName>,
): () => void {
  listenersByEvent[eventName].add(listener);
  return () => {
    listenersByEvent[eventName].delete(listener);
  };
}

/** Calls all listeners, and resolves when they have finished. It never rejects, even if a listener fails. */
export async function emitDataEvent<EventName extends keyof DataEvents>(
  eventName: EventName,
  payload: DataEvents[EventName],
): Promise<void> {
  await Promise.allSettled([...listenersByEvent[eventName]].map(async (listener) => listener(payload)));
}
