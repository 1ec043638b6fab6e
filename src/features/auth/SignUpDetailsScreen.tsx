import { Button, EmailPill, Screen, TextField } from '@melvoras/design/kit';
import type { ScreenScrollApi } from '@melvoras/design/kit/reveal';
import { space } from '@melvoras/design/tokens';
import { screens } from '@melvoras/design/words';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { AgreementFields, ConsentField } from './components/AgreementFields';
import { Banner, BrandBand, Intro } from './components/frame';
import { isTextField, NAME_LIMITS, nameCounter, type SignUpField, signUpProblems } from './model/names';
import { SIGN_UP_COPY } from './model/signUpCopy';
import { stepLabel } from './model/steps';

type Names = { firstName: string; lastName: string };

type Props = Names & {
  email: string;
  /** The account was opened just now. */
  newAccount?: boolean;
  onChangeFirstName: (firstName: string) => void;
  onChangeLastName: (lastName: string) => void;
  /** She already gets the newsletter. */
  consentKnown?: boolean;
  consentChecking?: boolean;
  consent: boolean;
  onChangeConsent: (consent: boolean) => void;
  termsAccepted: boolean;
  onChangeTerms: (accepted: boolean) => void;
  healthAccepted: boolean;
  onChangeHealth: (accepted: boolean) => void;
  onOpenTerms?: () => void;
  onOpenPrivacy?: () => void;
  /** Gets the names as she typed them, when nothing is missing. */
  onSubmit?: (names: Names) => void;
  onBack?: () => void;
  onChangeEmail?: () => void;
  busy?: boolean;
  firstNameError?: string;
  lastNameError?: string;
  bannerError?: string | null;
  autoFocus?: boolean;
  /** The screen presses its own button after so long, to show its checks. */
  pressNextAfterMs?: number;
};

/** Names and agreements: the last step of a new account. */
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

  /** A letter typed just before the press counts too. */
  const names = useRef({ firstName, lastName });
  useEffect(() => {
    names.current = { firstName, lastName };
  }, [firstName, lastName]);

  const solved = (field: SignUpField) => setProblems((open) => open.filter((problem) => problem !== field));
  const missing = (field: SignUpField) => problems.includes(field);

  const type = (field: keyof Names, change: (name: string) => void) => (name: string) => {
    names.current = { ...names.current, [field]: name };
    solved(field);
    change(name);
  };

  const tick = (field: 'terms' | 'health', change: (accepted: boolean) => void) => (accepted: boolean) => {
    if (accepted) solved(field);
    change(accepted);
  };

  const send = () => {
    const found = signUpProblems({ ...names.current, terms: termsAccepted, health: healthAccepted });
    setProblems(found);
    const [first] = found;
    if (!first) return onSubmit?.(names.current);
    if (isTextField(first)) fields[first].current?.focus();
    scroll.current?.revealProblem(fields[first].current, { keepKeyboard: isTextField(first) });
  };

  const sendByItself = useEffectEvent(send);
  useEffect(() => {
    if (pressNextAfterMs === undefined) return;
    const timer = setTimeout(sendByItself, pressNextAfterMs);
    return () => clearTimeout(timer);
  }, [pressNextAfterMs]);

  return (
    <Screen
      edgeToEdge
      scrollApi={scroll}
      header={<BrandBand step={newAccount ? stepLabel(3, 3) : undefined} onBack={onBack} />}
      footer={
        <Button loading={busy} loadingLabel={SIGN_UP_COPY.sending} onPress={send}>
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
        error={firstNameError ?? (missing('firstName') ? SIGN_UP_COPY.firstNameMissing : null)}
        value={firstName}
        onChangeText={type('firstName', onChangeFirstName)}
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
        error={lastNameError ?? (missing('lastName') ? SIGN_UP_COPY.lastNameMissing : null)}
        value={lastName}
        onChangeText={type('lastName', onChangeLastName)}
        returnKeyType="send"
        blurOnSubmit={false}
        onSubmitEditing={send}
      />
      <View style={styles.agreements}>
        <AgreementFields
          terms={termsAccepted}
          health={healthAccepted}
          onChangeTerms={tick('terms', onChangeTerms)}
          onChangeHealth={tick('health', onChangeHealth)}
          onOpenTerms={onOpenTerms}
          onOpenPrivacy={onOpenPrivacy}
          termsMissing={missing('terms')}
          healthMissing={missing('health')}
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
