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

const SUMMARY_REFRESH_MS = 5000;
const TEST_REMINDER_DELAY_MS = 10_000;

type ChallengeReminderDevToolsProps = { trainingId: string; title: string; startsAt: string };

/** Tester tools that show the number of scheduled reminders for live trainings, and can schedule a test reminder. */
export function ChallengeReminderDevTools({ trainingId, title, startsAt }: ChallengeReminderDevToolsProps) {
  const isFocused = useIsFocused();
  const now = useNow(SUMMARY_REFRESH_MS);
  const [reminderSummary, setReminderSummary] = useState<ReturnType<typeof summariseChallengeReminders>>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: `now` changes every 5 seconds, to read the reminders again
  useEffect(() => {
    if (!isFocused) return;
    let isEffectActive = true;
    getScheduledNotifications().then(
      (scheduled) => isEffectActive && setReminderSummary(summariseChallengeReminders(scheduled)),
      () => {},
    );
    return () => {
      isEffectActive = false;
    };
  }, [isFocused, now]);

  const scheduleTestReminder = async () => {
    if (!(await requestNotificationPermissions())) return;
    const content = challengeReminderContent({ id: trainingId, title, startsAt });
    try {
      await scheduleNotificationAt(challengeDevReminderId(trainingId), Date.now() + TEST_REMINDER_DELAY_MS, content);
    } catch {
      showError('Nie udało się zaplanować przypomnienia.');
    }
  };

  const nextReminderText =
    reminderSummary?.next &&
    `, najbliższe ${formatDayMonth(reminderSummary.next)} ${formatClockTime(reminderSummary.next)}`;
  return (
    <>
      <Button variant="secondary" onPress={scheduleTestReminder}>
        [DEV] Przypomnienie za 10 s
      </Button>
      <Text variant="callout" tone="secondary">
        {`[DEV] przypomnienia o transmisjach: ${reminderSummary ? reminderSummary.count : '—'}${nextReminderText ?? ''}`}
      </Text>
    </>
  );
}
