/**
 * Keeps a set of listeners for each event name, so adding one function twice registers it once.
 * `emit` loops over a copy, so listeners can add or remove listeners meanwhile.
 */
export class SimulatedEventEmitter {
  private listeners = new Map<string, Set<(event?: unknown) => void>>();
  addListener(name: string, listener: (event?: unknown) => void) {
    const listeners = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, listeners.add(listener));
    return { remove: () => listeners.delete(listener) };
  }
  emit(name: string, event?: unknown) {
    for (const listener of [...(this.listeners.get(name) ?? [])]) listener(event);
  }
  removeAllListeners(name: string) {
    this.listeners.delete(name);
  }
  listenerCount = (name: string) => this.listeners.get(name)?.size ?? 0;
  release() {}
}
