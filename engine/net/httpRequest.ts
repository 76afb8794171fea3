/*
 * Wraps fetch in an object that is opened, sent and listened to, and that can be used again. Each
 * sending has its own AbortController, and the one held in `running` tells whose result still
 * counts. A sending that was aborted or replaced ends silently, while one that fails or runs out
 * of time still reports.
 */
import { Event, IOErrorEvent } from '../events/event'
import { EventDispatcher } from '../events/eventDispatcher'
import { clearTimeout, setTimeout } from '../time/timers'

/** COMPLETE with `response` filled, or IO_ERROR (an IOErrorEvent): no answer, an error status, or no answer in time. */
export class HttpRequest extends EventDispatcher {
  responseType: 'text' | 'arraybuffer' = 'text'
  /** Milliseconds. */
  timeout = 30_000
  private url = ''
  private method: 'GET' | 'POST' = 'GET'
  private headers = new Headers()
  private running: AbortController | null = null
  private answer: any = null
  private answerStatus = 0

  get response(): any {
    return this.answer
  }

  get status(): number {
    return this.answerStatus
  }

  open(url: string, method: 'GET' | 'POST' = 'GET'): void {
    this.abort()
    this.url = url
    this.method = method
    this.headers = new Headers()
    this.answer = null
    this.answerStatus = 0
  }

  setRequestHeader(name: string, value: string): void {
    this.headers.set(name, value)
  }

  send(data?: string | Uint8Array): void {
    this.abort()
    const running = new AbortController()
    this.running = running
    void this.exchange(data, running)
  }

  /** No event follows. */
  abort(): void {
    this.running?.abort()
    this.running = null
  }

  private async exchange(data: string | Uint8Array | undefined, running: AbortController): Promise<void> {
    // Running out of time leaves `running` in place, unlike abort(), so the failure goes on to
    // IO_ERROR instead of ending silently.
    const timer = setTimeout(() => running.abort(), null, this.timeout)
    let success = false
    try {
      const response = await fetch(this.url, {
        method: this.method,
        headers: this.headersFor(data),
        body: this.method === 'POST' ? (data as BodyInit | undefined) : undefined,
        signal: running.signal,
      })
      const answer = await (this.responseType === 'text' ? response.text() : response.arrayBuffer())
      // Another send or an abort may have come while the body was read; a late answer must not
      // overwrite what followed.
      if (this.running !== running) return
      this.answerStatus = response.status
      this.answer = answer
      // A 404 keeps its status and body but still ends in IO_ERROR.
      success = response.ok
    } catch {
      if (this.running !== running) return
    } finally {
      clearTimeout(timer)
    }
    // Cleared before the event, so that a listener may send again at once without its new request
    // being forgotten here.
    this.running = null
    // Outside the attempt: a listener's own fault is not a failed request.
    if (success) this.dispatch(Event.COMPLETE)
    else this.dispatchEvent(new IOErrorEvent(Event.IO_ERROR))
  }

  /** The services read posted text as form fields. */
  private headersFor(data: string | Uint8Array | undefined): Headers {
    if (typeof data === 'string' && !this.headers.has('Content-Type'))
      this.headers.set('Content-Type', 'application/x-www-form-urlencoded')
    return this.headers
  }
}
