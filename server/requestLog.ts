export interface LogEntry {
  /** Counts from 1; a reader asks for what came after the last one it saw. */
  no: number
  /** Real time, so that gaps can be measured whatever the server's clock does. */
  at: number
  kind: 'http' | 'socket' | 'event'
  name: string
  params?: unknown
  uId?: number
  /** The reply's `s`; absent while nothing was answered. */
  status?: number
}

const KEPT = 2000
const LONGEST_TEXT = 10_000
const secret = /^(uPass|pass|password|loginSecret|token|h|hash|code|crypto)$/i

/** The latest requests, without passwords, session keys and what goes on for pages. */
export class RequestLog {
  private list: LogEntry[] = []
  private count = 0

  /** Only tests read it. */
  constructor(private readonly isKept: boolean) {}

  add(entry: Omit<LogEntry, 'no' | 'at'>): Pick<LogEntry, 'status'> {
    if (!this.isKept) return {}
    const full = { no: ++this.count, at: Date.now(), ...entry, params: withoutSecrets(entry.params) }
    this.list.push(full)
    if (this.list.length > KEPT * 2) this.list = this.list.slice(-KEPT)
    return full
  }

  entries(after = 0): readonly LogEntry[] {
    return this.list.filter((entry) => entry.no > after)
  }

  clear(): void {
    this.list = []
  }
}

function withoutSecrets(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value
  const shown = (key: string, field: unknown) => {
    if (secret.test(key)) return '***'
    return typeof field === 'string' ? field.slice(0, LONGEST_TEXT) : field
  }
  return JSON.parse(JSON.stringify(value, shown))
}
