export { recordConsent } from './api';
export {
  CONSENT_DOCUMENT_VERSION,
  CONSENT_TEXTS,
  MARKETING_CONSENT_PROFILE_TEXT,
  MARKETING_CONSENT_TEXT,
} from './model/consents';
export type { LegalDocument } from './model/document';
export { privacy } from './model/privacy';
export { terms } from './model/terms';
export { type MarketingConsentState, useMarketingConsent, useSetMarketingConsent } from './useMarketingConsent';
