import { CLOSE, type CloseCode } from './model/protocol';

export type ChatSocket = Pick<
  WebSocket,
  'readyState' | 'onopen' | 'onmessage' | 'onerror' | 'onclose' | 'send' | 'close'
>;
type Listener = { onOpen: () => void; onMessage: (data: unknown) => void; onClose: () => void };

const CONNECTING = 0;
const OPEN = 1;

function silence(socket: ChatSocket) {
  socket.onopen = null;
  socket.onmessage = null;
  socket.onerror = null;
  socket.onclose = null;
}

/** The sockets by their generation. One that was closed from here reports nothing more. */
export function numberedSockets() {
  const sockets = new Map<number, ChatSocket>();

  function close(gen: number, code: CloseCode) {
    const socket = sockets.get(gen);
    if (!socket) return;
    sockets.delete(gen);
    silence(socket);
    const isOpening = socket.readyState === CONNECTING;
    const end = () => {
      socket.onopen = null;
      try {
        socket.close(code);
      } catch {} // it is gone already
    };
    end();
    if (isOpening) socket.onopen = end; // phones open it all the same
  }

  return {
    add(gen: number, socket: ChatSocket, { onOpen, onMessage, onClose }: Listener) {
      sockets.set(gen, socket);
      socket.onopen = onOpen;
      socket.onmessage = ({ data }) => onMessage(data);
      socket.onclose = () => {
        silence(socket);
        sockets.delete(gen);
        onClose();
      };
    },
    /** Whether it went out. */
    send(gen: number, text: string): boolean {
      const socket = sockets.get(gen);
      if (socket?.readyState !== OPEN) return false;
      try {
        socket.send(text);
        return true;
      } catch {
        return false;
      }
    },
    close,
    closeAll: () => {
      for (const gen of [...sockets.keys()]) close(gen, CLOSE.normal);
    },
  };
}
