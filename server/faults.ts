/**
 * Faults on purpose. `on` names what fails: a socket route ("u.b"), an HTTP service ("center/login"),
 * "socket" for the opening of a socket, or "*" for every request.
 */
export interface Fault {
  on: string
  kind: FaultKind
  /** How often it strikes; without it, until cleared. */
  times?: number
  /** `delay`: how long the answer is held back. */
  ms?: number
  /** `status`: the reply's `s`; `httpStatus`: the HTTP status code. */
  status?: number
  msg?: string
  mp?: Record<string, unknown>
  /** `reply`: fields laid over the regular reply. */
  reply?: Record<string, unknown>
}

export type FaultKind =
  | 'hang' // no answer, ever; the connection stays open
  | 'refuse' // the connection ends before anything was answered
  | 'close' // socket: accepted (or the request taken) and then closed in good order
  | 'drop' // the connection breaks in the middle of the answer
  | 'blackHole' // socket: open, but nothing is heard on it from here on
  | 'status' // the regular reply record with a failure status
  | 'httpStatus'
  | 'empty' // an answer without content
  | 'delay'
  | 'garbage' // an answer that is no JSON
  | 'reply'

export class Faults {
  private list: Fault[] = []

  add(...faults: Fault[]): void {
    for (const fault of faults) this.list.push({ ...fault })
  }

  clear(on?: string): void {
    this.list = on === undefined ? [] : this.list.filter((fault) => fault.on !== on)
  }

  /** The fault that strikes this request, used up once. Openings of sockets fail only when named. */
  take(name: string): Fault | undefined {
    const fault = this.list.find((f) => f.on === name || (f.on === '*' && name !== 'socket'))
    if (fault?.times !== undefined && --fault.times <= 0) this.list = this.list.filter((f) => f !== fault)
    return fault
  }
}
