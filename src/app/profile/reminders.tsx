export { ToComeScreen as default } from '@/shell/ToComeScreen';
