export interface Downloaded {
  text: string
  bytes: ArrayBuffer
  picture: ImageBitmap
}
export type DownloadKind = keyof Downloaded

/** May still rise while the download waits. */
export interface Urgency {
  priority: number
}

const attempts = 3
const patience = 60_000

/** Fetches at most `maxLoads` files at a time, the most urgent first and equal ones in the order of asking. */
export class Downloads {
  maxLoads = 3
  private running = 0
  private waiting: { urgency: Urgency; start: () => Promise<void> }[] = []
  private readonly unanswered = new Set<AbortController>()

  get<K extends DownloadKind>(url: string, kind: K, urgency: Urgency): Promise<Downloaded[K]> {
    return new Promise((resolve, reject) => {
      this.waiting.push({ urgency, start: () => this.download(url, kind).then(resolve, reject) })
      this.next()
    })
  }

  /** Asks once more for every file that no server has begun to send. */
  askAgain(): void {
    for (const connection of this.unanswered) connection.abort()
  }

  private next(): void {
    while (this.running < this.maxLoads && this.waiting.length) {
      let first = 0
      for (let i = 1; i < this.waiting.length; i++)
        if (this.waiting[i].urgency.priority > this.waiting[first].urgency.priority) first = i
      const [job] = this.waiting.splice(first, 1)
      this.running++
      void job.start().finally(() => {
        this.running--
        this.next()
      })
    }
  }

  /** Phones drop connections all the time, so a lost one is tried again; an answer that says no is final. */
  private async download<K extends DownloadKind>(url: string, kind: K): Promise<Downloaded[K]> {
    for (let attempt = 1; ; attempt++) {
      let refused = false
      const connection = new AbortController()
      const limit = setTimeout(() => connection.abort(), patience)
      this.unanswered.add(connection)
      try {
        const response = await fetch(url, { signal: connection.signal })
        this.unanswered.delete(connection)
        refused = response.status >= 400 && response.status < 500
        if (!response.ok) throw new Error(`${response.status} ${url}`)
        return (await readers[kind](response)) as Downloaded[K]
      } catch (error) {
        if (refused || attempt === attempts || (error as Error).name === 'InvalidStateError') throw error
      } finally {
        clearTimeout(limit)
        this.unanswered.delete(connection)
      }
      // A silent connection has taken long enough already.
      if (!connection.signal.aborted) await new Promise((resolve) => setTimeout(resolve, 300 * attempt))
    }
  }
}

const readers: { [K in DownloadKind]: (response: Response) => Promise<Downloaded[K]> } = {
  text: (response) => response.text(),
  bytes: (response) => response.arrayBuffer(),
  // Decoded outside the page's thread; a file that is no picture fails with InvalidStateError.
  picture: async (response) => createImageBitmap(await response.blob()),
}
