import { supabase } from '@/data/client';
import { CONSENT_DOCUMENT_VERSION } from './model/consents';

const TIMEOUT_MS = 10_000;

/** Keeps the sentence that she accepted, with the version of the documents behind it. */
export async function recordConsent({ kind, text }: { kind: 'terms' | 'health'; text: string }) {
  const { data, error } = await supabase.rpc('record_consent', {
    p_kind: kind,
    p_document_version: CONSENT_DOCUMENT_VERSION,
    p_text: text,
    p_platform: 'android',
  });
  if (error) throw error;
  return data;
}

export type MarketingConsent = {
  /** Null when the newsletter service cannot say. */
  consent: boolean | null;
  /** The name that the newsletter service holds for it. */
  firstName: string | null;
};

export async function fetchMarketingConsent(): Promise<MarketingConsent> {
  const { data, error } = await supabase.functions.invoke('marketing-consent', { method: 'GET', timeout: TIMEOUT_MS });
  if (error) throw error;
  const { consent, first_name: name } = data ?? {};
  return {
    consent: typeof consent === 'boolean' ? consent : null,
    firstName: (typeof name === 'string' && name.trim()) || null,
  };
}

/** With her consent goes the sentence that she saw. */
export async function saveMarketingConsent(body: { granted: true; text: string } | { granted: false }): Promise<void> {
  const { error } = await supabase.functions.invoke('marketing-consent', {
    method: 'POST',
    body,
    timeout: TIMEOUT_MS,
  });
  if (error) throw error;
}
