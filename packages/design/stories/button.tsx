import { Button } from '../kit/Button';
import { ArrowRightIcon, MailIcon } from '../kit/icons';
import { color, size } from '../tokens';
import type { StoryModule } from './format';

export const button: StoryModule = {
  default: {
    title: 'Komponenty/Button',
    component: Button,
    args: { children: 'Wyślij kod' },
    parameters: { layout: 'padded' },
  },
  Primary: { name: 'Główny' },
  WithIcon: {
    name: 'Główny z ikoną',
    args: { children: 'Dalej', iconRight: <ArrowRightIcon size={size.iconSmall} color={color.action.fg} /> },
  },
  Loading: { name: 'Ładowanie', args: { loading: true, loadingLabel: 'Wysyłam kod...' } },
  DisabledWithHint: {
    name: 'Wyłączony z podpisem',
    args: { disabled: true, disabledHint: 'Wpisz imię, żeby przejść dalej', children: 'Załóż konto' },
  },
  Secondary: {
    name: 'Drugorzędny',
    args: {
      variant: 'secondary',
      children: 'Otwórz pocztę',
      icon: <MailIcon size={size.iconSmall} color={color.action.subtleFg} />,
    },
  },
  SecondaryDisabled: { name: 'Drugorzędny wyłączony', args: { variant: 'secondary', disabled: true } },
  TextButton: { name: 'Tekstowy', args: { variant: 'text', children: 'Mam już konto' } },
  Danger: { name: 'Usuwanie (czerwony tekst)', args: { variant: 'danger', children: 'Usuń konto' } },
  LongLabel: {
    name: 'Długi napis',
    args: { children: 'Wyślij jeszcze raz kod na adres grazyna.kowalska55@onet.pl' },
  },
};
