import { mkdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import type { App } from '@supabase/lite';
import { contentType, resolvePathInside } from './files.ts';

type StorageAdapter = NonNullable<App['_storageAdapter']>;

/** Stores the uploaded photos as files in a folder. */
export function createPhotoStorage(folder: string) {
  const getFilePath = (bucket: string, key: string) => {
    const file = resolvePathInside(folder, `${bucket}/${key}`);
    if (!file) throw new Error('The name of the file leaves its folder.');
    return file;
  };
  const readMetadata = async (file: string) => {
    const { size, mtime, mtimeMs } = await stat(file);
    // Users can upload only images. A browser must not open one as a web page, even if its name ends with ".html".
    const typeByName = contentType(file);
    const mimetype = typeByName.startsWith('image/') ? typeByName : 'image/jpeg';
    const cacheControl = 'max-age=3600';
    return { size, contentLength: size, lastModified: mtime, eTag: `"${size}-${mtimeMs}"`, mimetype, cacheControl };
  };
  const removeFile = (bucket: string, key: string) => rm(getFilePath(bucket, key), { force: true });

  return {
    async uploadObject(bucket, key, _version, body) {
      const file = getFilePath(bucket, key);
      await mkdir(dirname(file), { recursive: true });
      await writeFile(file, new Uint8Array(await new Response(body as BodyInit).arrayBuffer()));
      return readMetadata(file);
    },
    async getObject(bucket, key) {
      const file = getFilePath(bucket, key);
      return { metadata: await readMetadata(file), httpStatusCode: 200, body: await readFile(file) };
    },
    headObject: (bucket, key) => readMetadata(getFilePath(bucket, key)),
    deleteObject: removeFile,
    async deleteObjects(bucket, keys) {
      await Promise.all(keys.map((key) => removeFile(bucket, key)));
    },
  } satisfies Partial<StorageAdapter>;
}
