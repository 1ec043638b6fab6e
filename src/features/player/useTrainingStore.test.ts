import { beforeEach, expect, test, vi } from 'vitest';
import type { Training } from '@/data/records';
import { useTrainingStore } from './useTrainingStore';

const training = { id: '7', exercises: [{ id: 'a' }, { id: 'b' }, { id: 'c' }] } as Training;
const getState = () => useTrainingStore.getState();

beforeEach(() => getState().reset());

test('goes through the parts of a training and completes it after the last one', () => {
  vi.setSystemTime('2027-03-01T18:00:00.005Z');
  getState().startTraining(training);
  expect(getState().session).toEqual({
    id: 'session_1803924000005',
    trainingId: '7',
    startedAt: '2027-03-01T18:00:00.005Z',
    currentExerciseIndex: 0,
    exercisesCompleted: [],
  });
  getState().pause();
  expect(getState().playback).toBe('ready');
  getState().play();
  getState().nextExercise();
  getState().nextExercise();
  expect(getState().session).toMatchObject({ currentExerciseIndex: 2, exercisesCompleted: ['a', 'b'] });
  vi.setSystemTime('2027-03-01T18:20:00.000Z');
  getState().nextExercise();
  expect(getState()).toMatchObject({
    playback: 'paused',
    session: { currentExerciseIndex: 2, exercisesCompleted: ['a', 'b'], completedAt: '2027-03-01T18:20:00.000Z' },
  });
  vi.useRealTimers();
});

test('ignores the index of a part that does not exist', () => {
  getState().startTraining(training);
  getState().previousExercise();
  for (const index of [-1, 3, 0.5]) getState().goToExercise(index);
  expect(getState().session?.currentExerciseIndex).toBe(0);
  getState().goToExercise(2);
  getState().previousExercise();
  expect(getState().session).toMatchObject({ currentExerciseIndex: 1, exercisesCompleted: [] });
});

test('does nothing when there is no training', () => {
  const initialState = getState();
  for (const action of [
    initialState.play,
    initialState.pause,
    initialState.completeTraining,
    initialState.nextExercise,
  ])
    action();
  expect(getState()).toEqual(initialState);
});
