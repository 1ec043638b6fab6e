import { createEdgeFunction } from '../_shared/edgeFunction.ts';
import { demoSignIn } from './handler.ts';

Deno.serve(createEdgeFunction(demoSignIn));
