// Simulates the native module that sends the requests of `expo/fetch`.
import { request } from 'node:http';
import { SimulatedEventEmitter } from './eventEmitter.ts';

export class NativeResponse extends SimulatedEventEmitter {
  _rawHeaders: string[][] = [];
  status = 0;
  statusText = '';
  url = '';
  redirected = false;
  bodyUsed = false;
  bodyBytes = Promise.resolve(new Uint8Array());
  text = async () => new TextDecoder().decode(await this.bodyBytes);
  arrayBuffer = async () => (await this.bodyBytes).buffer;
  startStreaming = () => this.bodyBytes;
}

/**
 * Returns the body of a response. If the connection breaks, it returns the part that has arrived, and reports no error.
 * The native Android module does the same.
 */
async function readResponseBody(response: AsyncIterable<Uint8Array>) {
  const bytes: number[] = [];
  try {
    for await (const chunk of response) for (const byte of chunk) bytes.push(byte);
  } catch {}
  return new Uint8Array(bytes);
}

type NativeRequestOptions = { method: string; headers: [string, string][] };

export class NativeRequest extends SimulatedEventEmitter {
  #response: NativeResponse;
  #cancel = () => {};
  constructor(response: NativeResponse) {
    super();
    this.#response = response;
  }
  cancel = () => this.#cancel();
  start(url: string, { method, headers }: NativeRequestOptions, body: Uint8Array | null) {
    return new Promise((resolve, reject) => {
      const httpRequest = request(url, { method, headers: Object.fromEntries(headers) }, (response) => {
        const { statusCode: status, statusMessage: statusText, headers } = response;
        const _rawHeaders = Object.entries(headers).map(([name, value]) => [name, String(value)]);
        resolve(
          Object.assign(this.#response, {
            _rawHeaders,
            status,
            statusText,
            url,
            bodyBytes: readResponseBody(response),
          }),
        );
      });
      this.#cancel = () => httpRequest.destroy();
      httpRequest.on('error', reject).end(body);
    });
  }
}
