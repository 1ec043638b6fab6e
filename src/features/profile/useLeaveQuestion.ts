import { useIsFocused, useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent, useState } from 'react';
import { useNavigationReleased } from '@/navigation/navigate';
import { useUnsavedPage } from '@/platform/useUnsavedPage';

/** Where she was going when she was asked, from this screen or from one that lies over it. */
type Exit = { go: () => void; inFront: boolean; approved: boolean };

/** Asks her before a screen goes with what she has typed. While it is being saved, nobody leaves. */
export function useLeaveQuestion(isDirty: boolean, isSaving: boolean) {
  const navigation = useNavigation();
  const released = useNavigationReleased();
  const focused = useIsFocused();
  const [exit, setExit] = useState<Exit>();
  useUnsavedPage(isDirty);
  if (exit?.inFront && !exit.approved && !focused) setExit(undefined);
  const ask = (go: Exit['go']) => setExit({ go, inFront: focused, approved: false });

  usePreventRemove((isDirty || isSaving) && !exit?.approved && !released, ({ data }) => {
    // Without a source of its own the action would count as this screen's, and get lost when another one began it.
    if (!isSaving) ask(() => navigation.dispatch({ source: undefined, ...data.action }));
  });

  // One drawing later the guard above has let go. It stays open: the router may take its time.
  const leave = useEffectEvent(() => exit?.go());
  const approved = exit?.approved;
  useEffect(() => {
    if (approved) leave();
  }, [approved]);

  return {
    isAsking: exit !== undefined && !exit.approved,
    /** Goes at once where nothing can be lost. */
    leaveBy: (go: () => void) => {
      if (isSaving) return;
      if (isDirty) ask(go);
      else go();
    },
    stay: () => setExit(undefined),
    approve: () => setExit((asked) => asked && { ...asked, approved: true }),
  };
}
