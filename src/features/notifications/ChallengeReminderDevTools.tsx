import { Button, Text } from '@melvoras/design/kit';
import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { formatClockTime, formatDayMonth } from '@/platform/calendar';
import { getScheduledNotifications } from '@/platform/notifications';
import { showError } from '@/platform/toast';
import { useNow } from '@/platform/useNow';
import { scheduleNotificationAt } from './applyReminders';
import { challengeReminderContent, summariseChallengeReminders } from './model/challengeReminders';
import { challengeDevReminderId } from './model/identifiers';
import { requestNotificationPermissions } from './permission';

const REFRESH_MS = 5000;
const TEST_DELAY_MS = 10_000;

type Props = { trainingId: string; title: string; startsAt: string };

/** Tester tools that show how many reminders for live trainings are scheduled, and that schedule a test reminder. */
export function ChallengeReminderDevTools({ trainingId, title, startsAt }: Props) {
  const isFocused = useIsFocused();
  const now = useNow(REFRESH_MS);
  const [summary, setSummary] = useState<ReturnType<typeof summariseChallengeReminders>>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: `now` changes every 5 seconds, to read the reminders again
  useEffect(() => {
    if (!isFocused) return;
    let isCurrent = true;
    getScheduledNotifications().then(
      (scheduled) => isCurrent && setSummary(summariseChallengeReminders(scheduled)),
      () => {},
    );
    return () => {
      isCurrent = false;
    };
  }, [isFocused, now]);

  const scheduleTestReminder = async () => {
    if (!(await requestNotificationPermissions())) return;
    const content = challengeReminderContent({ id: trainingId, title, startsAt });
    try {
      await scheduleNotificationAt(challengeDevReminderId(trainingId), Date.now() + TEST_DELAY_MS, content);
    } catch {
      showError('Nie udało się zaplanować przypomnienia.');
    }
  };

  const nextText = summary?.next && `, najbliższe ${formatDayMonth(summary.next)} ${formatClockTime(summary.next)}`;
  return (
    <>
      <Button variant="secondary" onPress={scheduleTestReminder}>
        [DEV] Przypomnienie za 10 s
      </Button>
      <Text variant="callout" tone="secondary">
        {`[DEV] przypomnienia o transmisjach: ${summary ? summary.count : '—'}${nextText ?? ''}`}
      </Text>
    </>
  );
}
