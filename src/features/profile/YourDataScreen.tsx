import { Button, ConfirmDialog, SavedMark, StatusStrip, TextField } from '@melvoras/design/kit';
import type { ScreenScrollApi } from '@melvoras/design/kit/screenScroll';
import { space } from '@melvoras/design/tokens';
import { links } from '@melvoras/design/words';
import { type ReactElement, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInput } from 'react-native';
import { NAME_LIMITS, nameCounter } from '@/features/auth/model/names';
import { AboutYou } from './components/AboutYou';
import { EmailField } from './components/EmailField';
import { profileCopy } from './model/copy';
import type { ProfilePerson } from './model/types';
import { checkYourData, createDraft, type YourDataChanges, type YourDataDraft } from './model/yourData';
import { DeepScreen } from './subscreen';

type Props = {
  /** The stored data of the user. */
  person: ProfilePerson;
  /** Initial values of fields that should differ from the stored data. */
  draft?: Partial<YourDataDraft>;
  /** Shows "Zapisano ✓" from the first render. */
  saved?: boolean;
  /** Opens the dialog that asks whether to save the changes before leaving. */
  confirmLeave?: boolean;
  autoFocus?: boolean;
  offline?: boolean;
  /** Shown above the form. */
  avatar?: ReactElement;
  saving?: boolean;
  error?: string;
  /** Resolves to true when the changes are saved. */
  onSave?: (changes: YourDataChanges) => Promise<boolean | undefined>;
  onDirtyChange?: (isDirty: boolean) => void;
  /** The user leaves without saving. */
  onDiscard?: () => void;
  /** The user chose to save before leaving, and the changes are saved. */
  onSavedLeave?: () => void;
  /** The user stays on this screen, or the changes could not be saved before leaving. */
  onContinueEditing?: () => void;
  onBack?: () => void;
  onNavigate?: (key: 'changeEmail' | 'deleteAccount') => void;
};

const LEAVE_MESSAGE = 'Masz niezapisane zmiany w swoich danych. Zapisać je przed wyjściem?';

/** The form with the user's name, e-mail address and optional data. */
export function YourDataScreen({
  person,
  draft: initialDraft,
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
  /** Only the fields that the user has edited. The others follow `person`, which may change while the form is open. */
  const [editedFields, setEditedFields] = useState(initialDraft ?? {});
  const [isSaved, setIsSaved] = useState(initiallySaved);
  const lastNameRef = useRef<TextInput>(null);
  const scrollRef = useRef<ScreenScrollApi>(null);
  const draft = { ...createDraft(person), ...editedFields };
  const { changes, errors, isDirty, isValid } = checkYourData(draft, person, new Date());

  const notifyDirtyChange = useEffectEvent((dirty: boolean) => onDirtyChange?.(dirty));
  useEffect(() => notifyDirtyChange(isDirty), [isDirty]);

  // The error appears at the top of the form, while the user may have scrolled down.
  useEffect(() => {
    if (error) scrollRef.current?.scrollToTop();
  }, [error]);

  const updateDraft = (edits: Partial<YourDataDraft>) => {
    setEditedFields((before) => ({ ...before, ...edits }));
    setIsSaved(false);
  };

  const save = async (isLeaving: boolean) => {
    if (saving) return;
    const isStored = isValid && (await onSave?.(changes));
    if (isStored) setIsSaved(true);
    if (isLeaving) (isStored ? onSavedLeave : onContinueEditing)?.();
  };

  const chatName = profileCopy.chatName(changes.firstName || person.firstName, changes.lastName);
  const lastNameHint = [chatName, nameCounter(draft.lastName, NAME_LIMITS.lastName)].filter(Boolean).join(' · ');
  const shouldShowSaved = isSaved && !isDirty;

  return (
    <DeepScreen
      route="yourData"
      onBack={onBack}
      offline={offline}
      scrollApi={scrollRef}
      footer={
        <>
          <SavedMark visible={shouldShowSaved} style={styles.saved}>
            {profileCopy.saved}
          </SavedMark>
          <Button
            onPress={() => save(false)}
            disabled={!isDirty || !isValid}
            disabledHint={isDirty || isSaved ? undefined : profileCopy.saveHint}
            loading={saving}
          >
            {profileCopy.save}
          </Button>
        </>
      }
    >
      {avatar}
      {error && <StatusStrip tone="warning">{error}</StatusStrip>}
      <TextField
        kind="givenName"
        label={profileCopy.firstName}
        value={draft.firstName}
        onChangeText={(firstName) => updateDraft({ firstName })}
        maxLength={NAME_LIMITS.firstName}
        error={errors.firstName}
        hint={nameCounter(draft.firstName, NAME_LIMITS.firstName) ?? undefined}
        autoFocus={autoFocus}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => lastNameRef.current?.focus()}
      />
      <TextField
        ref={lastNameRef}
        kind="familyName"
        label={profileCopy.requiredLastName}
        value={draft.lastName}
        onChangeText={(text) => updateDraft({ lastName: text })}
        maxLength={NAME_LIMITS.lastName}
        error={errors.lastName}
        hint={lastNameHint}
        returnKeyType="done"
      />
      <EmailField email={person.email} pending={person.pendingEmail} onChange={() => onNavigate?.('changeEmail')} />
      <AboutYou draft={draft} errors={errors} onChange={updateDraft} />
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
        busy={saving}
      />
    </DeepScreen>
  );
}

const styles = StyleSheet.create({
  saved: { alignItems: 'center' },
  // Aligns the label of the button, not its touch area, with the other texts.
  delete: { alignSelf: 'flex-start', marginLeft: -space.xs },
});
