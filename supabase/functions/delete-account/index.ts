import { createEdgeFunction } from '../_shared/edgeFunction.ts';
import { deleteAccount } from './handler.ts';

Deno.serve(createEdgeFunction(deleteAccount));
