import { hosted } from '../_shared/hosted.ts';
import { marketingConsent } from './handler.ts';

Deno.serve(hosted(marketingConsent));
