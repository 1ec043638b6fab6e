import { Button, Text } from '@melvoras/design/kit';
import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { clockTime, dayMonth } from '@/platform/calendar';
import { scheduledNotifications } from '@/platform/notifications';
import { showError } from '@/platform/toast';
import { useNow } from '@/platform/useNow';
import { challengeReminderContent, summariseChallengeReminders } from './model/challengeReminders';
import { challengeDevReminderId } from './model/identifiers';
import { requestNotificationPermissions } from './permission';
import { scheduleNotificationAt } from './schedule';

const REFRESH_MS = 5000;
const TEST_DELAY_MS = 10_000;

type Props = { trainingId: string; title: string; startsAt: string };

/** For the makers: what the phone has scheduled before live streams, and one reminder to try. */
export function ChallengeReminderDevTools({ trainingId, title, startsAt }: Props) {
  const focused = useIsFocused();
  const now = useNow(REFRESH_MS);
  const [summary, setSummary] = useState<ReturnType<typeof summariseChallengeReminders>>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: read again at each tick
  useEffect(() => {
    if (!focused) return;
    let isCurrent = true;
    scheduledNotifications().then(
      (scheduled) => isCurrent && setSummary(summariseChallengeReminders(scheduled)),
      () => {},
    );
    return () => {
      isCurrent = false;
    };
  }, [focused, now]);

  const tryOne = async () => {
    if (!(await requestNotificationPermissions())) return;
    const content = challengeReminderContent({ id: trainingId, title, startsAt });
    try {
      await scheduleNotificationAt(challengeDevReminderId(trainingId), Date.now() + TEST_DELAY_MS, content);
    } catch {
      showError('Nie udało się zaplanować przypomnienia.');
    }
  };

  const next = summary?.next && `, najbliższe ${dayMonth(summary.next)} ${clockTime(summary.next)}`;
  return (
    <>
      <Button variant="secondary" onPress={tryOne}>
        [DEV] Przypomnienie za 10 s
      </Button>
      <Text variant="callout" tone="secondary">
        {`[DEV] przypomnienia o transmisjach: ${summary ? summary.count : '—'}${next ?? ''}`}
      </Text>
    </>
  );
}
