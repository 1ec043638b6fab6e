import { useIsFocused } from 'expo-router';
import { useReduceMotion } from '@/platform/reduceMotion';
import { useAppState } from '@/platform/useAppState';

/** Whether something may draw her eye by moving: she looks at the room, and wants no stillness. */
export function useMayMove(): boolean {
  const inFront = useIsFocused();
  const isActive = useAppState() === 'active';
  const still = useReduceMotion();
  return inFront && isActive && !still;
}
