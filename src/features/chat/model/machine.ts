export type StopReason = 'upgrade' | 'room_not_found' | 'ended' | 'replaced';
export type ConnPhase = 'idle' | 'suspended' | 'connecting' | 'handshaking' | 'live' | 'backoff' | 'stopped';
