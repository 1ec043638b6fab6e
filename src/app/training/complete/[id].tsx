export { BravoRoute as default } from '@/features/day/BravoRoute';
