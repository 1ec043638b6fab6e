import { createEdgeFunction } from '../_shared/edgeFunction.ts';
import { signVideoUrl } from './handler.ts';

Deno.serve(createEdgeFunction(signVideoUrl));
