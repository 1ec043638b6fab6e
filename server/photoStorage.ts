import { mkdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import type { App } from '@supabase/lite';
import { contentType, resolvePathInside } from './files.ts';

type StorageAdapter = NonNullable<App['_storageAdapter']>;

/** Creates a storage that saves uploaded photos as files in `folder`. */
export function createPhotoStorage(folder: string) {
  const getFilePath = (bucket: string, key: string) => {
    const filePath = resolvePathInside(folder, `${bucket}/${key}`);
    if (!filePath) throw new Error('The name of the file leaves its folder.');
    return filePath;
  };
  const readMetadata = async (filePath: string) => {
    const { size, mtime, mtimeMs } = await stat(filePath);
    // Users can only upload images. So a file never gets the type of a web page, even if its name ends with ".html".
    const typeFromFileName = contentType(filePath);
    const mimetype = typeFromFileName.startsWith('image/') ? typeFromFileName : 'image/jpeg';
    const cacheControl = 'max-age=3600';
    return { size, contentLength: size, lastModified: mtime, eTag: `"${size}-${mtimeMs}"`, mimetype, cacheControl };
  };
  const removePhoto = (bucket: string, key: string) => rm(getFilePath(bucket, key), { force: true });

  return {
    async uploadObject(bucket, key, _version, body) {
      const filePath = getFilePath(bucket, key);
      await mkdir(dirname(filePath), { recursive: true });
      await writeFile(filePath, new Uint8Array(await new Response(body as BodyInit).arrayBuffer()));
      return readMetadata(filePath);
    },
    async getObject(bucket, key) {
      const filePath = getFilePath(bucket, key);
      return { metadata: await readMetadata(filePath), httpStatusCode: 200, body: await readFile(filePath) };
    },
    headObject: (bucket, key) => readMetadata(getFilePath(bucket, key)),
    deleteObject: removePhoto,
    async deleteObjects(bucket, keys) {
      await Promise.all(keys.map((key) => removePhoto(bucket, key)));
    },
  } satisfies Partial<StorageAdapter>;
}
