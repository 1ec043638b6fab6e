import { hideKeyboard } from '@melvoras/design/kit/device/keyboard';
import { useEffect, useEffectEvent, useState } from 'react';
import {
  type ChatDialog,
  closeChatModal,
  dismissChatModal,
  INITIAL_CHAT_MODAL_STATE,
  isChatModalBusy,
  MODAL_DISMISS_FALLBACK_MS,
  openChatModal,
} from './model/dialogs';

const atOnce = { waitForDismiss: false };

/** The one dialog of the chat, shown only while the live room has none of its own. */
export function useChatDialogs(allowed: boolean, onBusyChange?: (busy: boolean) => void) {
  const [state, setState] = useState(INITIAL_CHAT_MODAL_STATE);
  const busy = isChatModalBusy(state);
  const close = () => setState((now) => closeChatModal(now, atOnce));
  const dismissed = (kind: ChatDialog | 'any') => setState((now) => dismissChatModal(now, kind, { allowed }));

  const tell = useEffectEvent((isBusy: boolean) => onBusyChange?.(isBusy));
  useEffect(() => {
    if (!busy) return;
    tell(true);
    return () => tell(false);
  }, [busy]);

  if (!allowed && state.active !== 'none') close();

  const giveUp = useEffectEvent(() => dismissed('any'));
  const { dismissing } = state;
  useEffect(() => {
    if (dismissing === 'none') return;
    const timer = setTimeout(() => giveUp(), MODAL_DISMISS_FALLBACK_MS);
    return () => clearTimeout(timer);
  }, [dismissing]);

  return {
    open(kind: ChatDialog) {
      if (!allowed) return false;
      hideKeyboard();
      setState((now) => openChatModal(now, kind, { allowed, ...atOnce }));
      return true;
    },
    close,
    /** What a sheet needs to know of its dialog. */
    sheet: (kind: ChatDialog) => ({
      visible: allowed && state.active === kind,
      onClose: close,
      onDismiss: () => dismissed(kind),
    }),
  };
}
