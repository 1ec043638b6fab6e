import { afterEach, expect, test, vi } from 'vitest';
import type { ChatDatabase, RoomRecord } from './chatDatabase.ts';
import type { Connection } from './connection.ts';
import { Room } from './room.ts';
import { DEFAULT_CHAT_SETTINGS } from './rules.ts';

afterEach(() => vi.useRealTimers());

test('the apps are not told that the chat is open again when the response to an earlier refresh arrives late', async () => {
  vi.useFakeTimers();
  const day = { startsAt: 0, endsAt: Number.MAX_VALUE, endedAt: null, programId: 1, isPublished: true };
  const createRecord = (isClosed: boolean): RoomRecord => ({ day, isClosed, settings: DEFAULT_CHAT_SETTINGS });
  const returnNothing = async () => [];
  const fetchRecord = vi.fn(async () => createRecord(false));
  const database = {
    room: fetchRecord,
    fetchNewestMessages: returnNothing,
    fetchChangedMessages: returnNothing,
    missing: returnNothing,
  } as unknown as ChatDatabase;
  const room = (await Room.open('1', database, 'secret')) as Room;
  const sentFrames: string[] = [];
  room.connections.add({ send: (frame: Buffer) => sentFrames.push(String(frame)) } as unknown as Connection);

  let sendLateResponse = (_record: RoomRecord) => {};
  const lateResponse = new Promise<RoomRecord>((resolve) => {
    sendLateResponse = resolve;
  });
  fetchRecord.mockReturnValueOnce(lateResponse).mockResolvedValueOnce(createRecord(true));
  const earlierRefresh = room.refresh();
  await room.refresh();
  await vi.advanceTimersByTimeAsync(1000);
  sendLateResponse(createRecord(false));
  await earlierRefresh;
  await vi.advanceTimersByTimeAsync(1000);
  const chatClosedChanges = sentFrames.map((frame) => JSON.parse(frame).state?.chatClosed);
  expect(chatClosedChanges.filter((isClosed) => isClosed !== undefined)).toEqual([true]);
});
