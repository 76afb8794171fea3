import { EventDispatcher } from '../events/eventDispatcher'

/** COMPLETE with `response` filled, or IO_ERROR (an IOErrorEvent): no answer, an error status, or no answer in time. */
export declare class HttpRequest extends EventDispatcher {
  responseType: 'text' | 'arraybuffer'
  /** Milliseconds, default 30,000. */
  timeout: number
  readonly response: any
  readonly status: number
  open(url: string, method?: 'GET' | 'POST'): void
  setRequestHeader(name: string, value: string): void
  send(data?: string | Uint8Array): void
  abort(): void
}
