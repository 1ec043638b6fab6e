export { RootErrorBoundary as ErrorBoundary } from '@/shell/RootErrorBoundary';
export { RootLayout as default } from '@/shell/RootLayout';
