import { Button, EmailPill, Screen, TextField } from '@melvoras/design/kit';
import type { ScreenScrollApi } from '@melvoras/design/kit/screenScroll';
import { space } from '@melvoras/design/tokens';
import { screens } from '@melvoras/design/words';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { AgreementFields, ConsentField } from './components/AgreementFields';
import { Banner, BrandBand, Intro } from './components/screenParts';
import { isTextField, NAME_LIMITS, nameCounter, type SignUpField, signUpProblems } from './model/names';
import { SIGN_UP_COPY } from './model/signUpCopy';
import { stepLabel } from './model/steps';

type Names = { firstName: string; lastName: string };

type Props = Names & {
  email: string;
  /** True if the account was created just now. */
  newAccount?: boolean;
  onChangeFirstName: (firstName: string) => void;
  onChangeLastName: (lastName: string) => void;
  /** True if the user already gets the newsletter. The form then does not ask for it. */
  consentKnown?: boolean;
  /** True while the app checks whether the user already gets the newsletter. */
  consentChecking?: boolean;
  consent: boolean;
  onChangeConsent: (consent: boolean) => void;
  termsAccepted: boolean;
  onChangeTerms: (accepted: boolean) => void;
  healthAccepted: boolean;
  onChangeHealth: (accepted: boolean) => void;
  onOpenTerms?: () => void;
  onOpenPrivacy?: () => void;
  /** Called with the names as typed, if nothing is missing in the form. */
  onSubmit?: (names: Names) => void;
  onBack?: () => void;
  onChangeEmail?: () => void;
  busy?: boolean;
  firstNameError?: string;
  lastNameError?: string;
  bannerError?: string | null;
  autoFocus?: boolean;
  /** For the design catalogue: submits the form after this time, to show the error messages. */
  pressNextAfterMs?: number;
};

/** Asks for the user's name and agreements. This is the last step of signing up. */
export function SignUpDetailsScreen({
  email,
  newAccount = true,
  firstName,
  lastName,
  onChangeFirstName,
  onChangeLastName,
  consentKnown = false,
  consentChecking = false,
  consent,
  onChangeConsent,
  termsAccepted,
  onChangeTerms,
  healthAccepted,
  onChangeHealth,
  onOpenTerms,
  onOpenPrivacy,
  onSubmit,
  onBack,
  onChangeEmail,
  busy = false,
  firstNameError,
  lastNameError,
  bannerError,
  autoFocus = false,
  pressNextAfterMs,
}: Props) {
  const [problems, setProblems] = useState<readonly SignUpField[]>([]);
  const scroll = useRef<ScreenScrollApi>(null);
  const fields = {
    firstName: useRef<TextInput>(null),
    lastName: useRef<TextInput>(null),
    terms: useRef<View>(null),
    health: useRef<View>(null),
  };

  /** Newer than the props if the user presses the button immediately after typing. */
  const latestNames = useRef({ firstName, lastName });
  useEffect(() => {
    latestNames.current = { firstName, lastName };
  }, [firstName, lastName]);

  const clearProblem = (field: SignUpField) =>
    setProblems((currentProblems) => currentProblems.filter((problem) => problem !== field));
  const isMissing = (field: SignUpField) => problems.includes(field);

  const createNameHandler = (field: keyof Names, change: (name: string) => void) => (name: string) => {
    latestNames.current = { ...latestNames.current, [field]: name };
    clearProblem(field);
    change(name);
  };

  const createAgreementHandler =
    (field: 'terms' | 'health', change: (accepted: boolean) => void) => (accepted: boolean) => {
      if (accepted) clearProblem(field);
      change(accepted);
    };

  const submit = () => {
    const newProblems = signUpProblems({ ...latestNames.current, terms: termsAccepted, health: healthAccepted });
    setProblems(newProblems);
    const [firstProblem] = newProblems;
    if (!firstProblem) return onSubmit?.(latestNames.current);
    if (isTextField(firstProblem)) fields[firstProblem].current?.focus();
    scroll.current?.revealProblem(fields[firstProblem].current, { keepKeyboard: isTextField(firstProblem) });
  };

  const submitAutomatically = useEffectEvent(submit);
  useEffect(() => {
    if (pressNextAfterMs === undefined) return;
    const timer = setTimeout(submitAutomatically, pressNextAfterMs);
    return () => clearTimeout(timer);
  }, [pressNextAfterMs]);

  return (
    <Screen
      edgeToEdge
      scrollApi={scroll}
      header={<BrandBand step={newAccount ? stepLabel(3, 3) : undefined} onBack={onBack} />}
      footer={
        <Button loading={busy} loadingLabel={SIGN_UP_COPY.sending} onPress={submit}>
          {SIGN_UP_COPY.send}
        </Button>
      }
      contentStyle={styles.content}
    >
      <Intro title={screens.signUp}>{newAccount ? SIGN_UP_COPY.lead : SIGN_UP_COPY.leadExisting}</Intro>
      <EmailPill email={email} onChange={onChangeEmail} />
      {bannerError && <Banner tone="offline">{bannerError}</Banner>}
      <TextField
        ref={fields.firstName}
        kind="givenName"
        label={SIGN_UP_COPY.firstName}
        hint={nameCounter(firstName, NAME_LIMITS.firstName) ?? undefined}
        maxLength={NAME_LIMITS.firstName}
        error={firstNameError ?? (isMissing('firstName') ? SIGN_UP_COPY.firstNameMissing : null)}
        value={firstName}
        onChangeText={createNameHandler('firstName', onChangeFirstName)}
        autoFocus={autoFocus}
        returnKeyType="next"
        blurOnSubmit={false}
        onSubmitEditing={() => fields.lastName.current?.focus()}
      />
      <TextField
        ref={fields.lastName}
        kind="familyName"
        label={SIGN_UP_COPY.lastName}
        hint={nameCounter(lastName, NAME_LIMITS.lastName) ?? undefined}
        maxLength={NAME_LIMITS.lastName}
        error={lastNameError ?? (isMissing('lastName') ? SIGN_UP_COPY.lastNameMissing : null)}
        value={lastName}
        onChangeText={createNameHandler('lastName', onChangeLastName)}
        returnKeyType="send"
        blurOnSubmit={false}
        onSubmitEditing={submit}
      />
      <View style={styles.agreements}>
        <AgreementFields
          terms={termsAccepted}
          health={healthAccepted}
          onChangeTerms={createAgreementHandler('terms', onChangeTerms)}
          onChangeHealth={createAgreementHandler('health', onChangeHealth)}
          onOpenTerms={onOpenTerms}
          onOpenPrivacy={onOpenPrivacy}
          termsMissing={isMissing('terms')}
          healthMissing={isMissing('health')}
          termsRef={fields.terms}
          healthRef={fields.health}
        />
        <ConsentField known={consentKnown} checking={consentChecking} checked={consent} onChange={onChangeConsent} />
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.md, paddingTop: space.lg },
  agreements: { gap: space.xs, marginTop: space.xs },
});
