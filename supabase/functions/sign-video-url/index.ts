import { hosted } from '../_shared/hosted.ts';
import { signVideoUrl } from './handler.ts';

Deno.serve(hosted(signVideoUrl));
