import { createEdgeFunction } from '../_shared/edgeFunction.ts';
import { marketingConsent } from './handler.ts';

Deno.serve(createEdgeFunction(marketingConsent));
