import { Button, ConfirmDialog, SavedMark, StatusStrip, TextField } from '@melvoras/design/kit';
import { space } from '@melvoras/design/tokens';
import { links } from '@melvoras/design/words';
import { type ReactElement, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInput } from 'react-native';
import { NAME_LIMITS, nameCounter } from '@/features/auth/model/names';
import { AboutYou } from './components/AboutYou';
import { EmailField } from './components/EmailField';
import { profileCopy } from './model/copy';
import type { ProfilePerson } from './model/types';
import { checkYourData, draftOf, type YourDataChanges, type YourDataDraft } from './model/yourData';
import { DeepScreen } from './subscreen';

type Props = {
  /** As she is stored. */
  person: ProfilePerson;
  /** What she has typed at first. */
  draft?: Partial<YourDataDraft>;
  /** The form opens as if it had been saved just now. */
  saved?: boolean;
  /** Asks her whether to save before she leaves. */
  confirmLeave?: boolean;
  autoFocus?: boolean;
  offline?: boolean;
  /** Stands first. */
  avatar?: ReactElement;
  saving?: boolean;
  error?: string;
  /** Answers whether the changes are stored. */
  onSave?: (changes: YourDataChanges) => Promise<boolean | undefined>;
  onDirtyChange?: (isDirty: boolean) => void;
  /** She leaves without saving. */
  onDiscard?: () => void;
  /** What she saved on her way out is stored. */
  onSavedLeave?: () => void;
  /** She stays after all. */
  onContinueEditing?: () => void;
  onBack?: () => void;
  onNavigate?: (key: 'changeEmail' | 'deleteAccount') => void;
};

const LEAVE_MESSAGE = 'Masz niezapisane zmiany w swoich danych. Zapisać je przed wyjściem?';

/** The form with her data. */
export function YourDataScreen({
  person,
  draft: initiallyTyped = {},
  saved: initiallySaved = false,
  confirmLeave = false,
  autoFocus = false,
  offline,
  avatar,
  saving = false,
  error,
  onSave,
  onDirtyChange,
  onDiscard,
  onSavedLeave,
  onContinueEditing,
  onBack,
  onNavigate,
}: Props) {
  /** The other fields follow what is stored. */
  const [typed, setTyped] = useState(initiallyTyped);
  const [saved, setSaved] = useState(initiallySaved);
  const lastName = useRef<TextInput>(null);
  const draft = { ...draftOf(person), ...typed };
  const { changes, errors, isDirty, isValid } = checkYourData(draft, person, new Date());

  const tellDirty = useEffectEvent((dirty: boolean) => onDirtyChange?.(dirty));
  useEffect(() => tellDirty(isDirty), [isDirty]);

  const change = (changed: Partial<YourDataDraft>) => {
    setTyped((before) => ({ ...before, ...changed }));
    setSaved(false);
  };

  const save = async (leaving: boolean) => {
    if (saving) return;
    const isStored = isValid && (await onSave?.(changes));
    if (isStored) {
      // The fields show what is stored, unless she has typed on meanwhile.
      setTyped((now) => (now === typed ? {} : now));
      setSaved(true);
    }
    if (leaving) (isStored ? onSavedLeave : onContinueEditing)?.();
  };

  const chatName = profileCopy.chatName(changes.firstName || person.firstName, changes.lastName);
  const lastNameHint = [chatName, nameCounter(draft.lastName, NAME_LIMITS.lastName)].filter(Boolean).join(' · ');
  const showsSaved = saved && !isDirty;
  // The names stand far above what she may be typing.
  const missingName = errors.firstName ?? errors.lastName;

  return (
    <DeepScreen
      route="yourData"
      onBack={onBack}
      offline={offline}
      footer={
        <>
          {error && <StatusStrip tone="warning">{error}</StatusStrip>}
          <SavedMark visible={showsSaved} style={styles.saved}>
            {profileCopy.saved}
          </SavedMark>
          <Button
            onPress={() => save(false)}
            disabled={!isDirty || !isValid}
            disabledHint={isDirty ? missingName : saved ? undefined : profileCopy.saveHint}
            loading={saving}
          >
            {profileCopy.save}
          </Button>
        </>
      }
    >
      {avatar}
      <TextField
        kind="givenName"
        label={profileCopy.firstName}
        value={draft.firstName}
        onChangeText={(firstName) => change({ firstName })}
        maxLength={NAME_LIMITS.firstName}
        error={errors.firstName}
        hint={nameCounter(draft.firstName, NAME_LIMITS.firstName) ?? undefined}
        autoFocus={autoFocus}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => lastName.current?.focus()}
      />
      <TextField
        ref={lastName}
        kind="familyName"
        label={profileCopy.requiredLastName}
        value={draft.lastName}
        onChangeText={(text) => change({ lastName: text })}
        maxLength={NAME_LIMITS.lastName}
        error={errors.lastName}
        hint={lastNameHint}
        returnKeyType="done"
      />
      <EmailField email={person.email} pending={person.pendingEmail} onChange={() => onNavigate?.('changeEmail')} />
      <AboutYou draft={draft} errors={errors} onChange={change} />
      <Button variant="danger" onPress={() => onNavigate?.('deleteAccount')} style={styles.delete}>
        {links.deleteAccount}
      </Button>
      <ConfirmDialog
        visible={confirmLeave}
        title={profileCopy.leaveTitle}
        message={LEAVE_MESSAGE}
        cancelLabel={profileCopy.save}
        confirmLabel={profileCopy.dontSave}
        onCancel={() => save(true)}
        onConfirm={onDiscard}
        onDismiss={onContinueEditing}
        busy={saving && 'cancel'}
      />
    </DeepScreen>
  );
}

const styles = StyleSheet.create({
  saved: { alignItems: 'center' },
  // Its label stands in line with the texts.
  delete: { alignSelf: 'flex-start', marginLeft: -space.xs },
});
