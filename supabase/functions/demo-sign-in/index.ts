import { hosted } from '../_shared/hosted.ts';
import { demoSignIn } from './handler.ts';

Deno.serve(hosted(demoSignIn));
