/*
 * Models playback with timers: media counts as loaded 50 ms after `replace`, and a 250 ms interval
 * then advances the position while the player plays. Starting and stopping go through
 * `#setPlaying`, which keeps the shared `playing` set in step with each player's own flag.
 */
import { SimulatedEventEmitter } from './eventEmitter.ts';

const MEDIA_DURATION_SECONDS = 2;
/** The players that are currently playing. */
export const playing = new Set<object>();

/** Simulates the players of `expo-video` and `expo-audio`. Every video and every music track lasts two seconds. */
export class SimulatedPlayer extends SimulatedEventEmitter {
  status = 'loading';
  playing = false;
  currentTime = 0;
  duration = 0;
  isLoaded = true;
  #timer = setInterval(() => this.#tick(), 250);
  constructor() {
    super();
    this.replace();
  }
  get currentStatus() {
    return { isLoaded: true, playing: this.playing, currentTime: this.currentTime, duration: this.duration };
  }
  replace() {
    setTimeout(() => {
      this.duration = MEDIA_DURATION_SECONDS;
      this.status = 'readyToPlay';
      const [availableVideoTracks, availableAudioTracks] = [[], []];
      this.emit('sourceLoad', { duration: MEDIA_DURATION_SECONDS, availableVideoTracks, availableAudioTracks });
      this.emit('statusChange', { status: this.status });
    }, 50);
  }
  #tick() {
    // A player can be started before its media has loaded. It then counts as playing, but its
    // position stays at 0.
    if (!this.playing || this.status === 'loading') return;
    this.currentTime += 0.25;
    this.emit('timeUpdate', { currentTime: this.currentTime });
    this.emit('playbackStatusUpdate', this.currentStatus);
    // The eighth tick reaches 8 × 0.25 = 2 seconds. The player pauses before `playToEnd`, so a
    // listener can start it again.
    if (this.currentTime < MEDIA_DURATION_SECONDS) return;
    this.pause();
    this.emit('playToEnd');
  }
  #setPlaying(isPlaying: boolean) {
    if (this.playing === isPlaying) return;
    this.playing = isPlaying;
    if (isPlaying) playing.add(this);
    else playing.delete(this);
    this.emit('playingChange', { isPlaying });
  }
  play = () => this.#setPlaying(true);
  pause = () => this.#setPlaying(false);
  seekTo = async (seconds: number) => {
    this.currentTime = seconds;
  };
  remove = () => this.release();
  release() {
    // Without this, the interval would keep running and hold the Node process open.
    clearInterval(this.#timer);
    this.pause();
  }
}
