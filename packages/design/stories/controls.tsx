import { Checkbox, EmailPill, InlineLink, Link, Text } from '../kit';
import type { StoryModule } from './format';
import { Stack, WithState } from './helpers';
import { longSampleTexts, sampleUser } from './people';

const noop = () => {};

export const controls: StoryModule = {
  default: { title: 'Komponenty/Kontrolki', parameters: { layout: 'padded' } },
  Pill: {
    name: 'Pigułka adresu',
    render: () => (
      <Stack>
        <EmailPill email={sampleUser.email} onChange={noop} />
        <EmailPill email={longSampleTexts.email} onChange={noop} />
        <EmailPill email={sampleUser.email} />
      </Stack>
    ),
    parameters: { notes: 'Dotknąć można całej pigułki; wracamy wtedy do pola z wpisanym adresem.' },
  },
  Consent: {
    name: 'Zgoda (checkbox)',
    render: () => (
      <Stack>
        <WithState initial={false}>
          {(checked, setChecked) => (
            <Checkbox
              checked={checked}
              onChange={setChecked}
              label="Chcę dostawać maile z nowymi planami i nagrodami"
              description="Możesz to zmienić w każdej chwili w profilu."
            />
          )}
        </WithState>
        <WithState initial={true}>
          {(checked, setChecked) => <Checkbox checked={checked} onChange={setChecked} label="Zaznaczony" />}
        </WithState>
        <Checkbox checked={false} onChange={noop} label="Wyłączony" disabled />
      </Stack>
    ),
  },
  Links: {
    name: 'Linki',
    render: () => (
      <Stack>
        <Link onPress={noop}>Otwórz pocztę</Link>
        <Text variant="footnote" tone="secondary">
          Kontynuując, akceptujesz <InlineLink onPress={noop}>Regulamin</InlineLink> i{'\u00a0'}
          <InlineLink onPress={noop}>Politykę prywatności</InlineLink>.
        </Text>
      </Stack>
    ),
  },
};
