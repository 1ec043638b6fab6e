import { Platform } from 'react-native';
import { leaveBreadcrumb, reportMessage } from '@/platform/crash';
import type { MusicStallReport } from './deck';

export const musicBreadcrumb = (message: string, data: Record<string, unknown>) =>
  leaveBreadcrumb({ category: 'music', level: 'info', message, data });

const warn = (message: string, tags: Record<string, string>, extra: Record<string, unknown>) =>
  reportMessage(message, { level: 'warning', tags: { area: 'music', ...tags, os: Platform.OS }, extra });

/** For one engine: each kind of trouble is reported once, however often it comes back. */
export function createMusicReporter() {
  const sent = new Set<string>();
  const isFirst = (kind: string) => !sent.has(kind) && sent.add(kind);
  return {
    stall(report: MusicStallReport, deck: number) {
      const { kind } = report;
      musicBreadcrumb(`stall ${kind}`, { deck, ...report });
      if (isFirst(kind)) warn(`music: track ${kind}`, { music_stall: kind }, { deck, ...report });
    },
    audioModeFailed(error: unknown) {
      const text = error instanceof Error ? error.message : String(error);
      if (isFirst('audio mode')) warn('music: audio mode failed', {}, { error: text });
    },
  };
}
