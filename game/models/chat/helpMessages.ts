/*
 * Speaks up every ten minutes with a random row of the help kind. Calling restart begins the wait
 * anew, and stop ends it. Each row is handed to the function given to the constructor as a notice
 * that carries the row's id as mtype and no words of its own.
 */
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import { serverNow } from '../../core/time/serverClock'
import { randomItem } from '../../core/util/lists'
import { disposeNull } from '../../core/view/delays'
import { ChatType } from '../../shared/chat'
import type { ChatRecord } from './chatRecord'
import type { SystemInfoRow } from './systemInfo'

const EVERY_MS = 600_000
const HELP = 4

/** Puts a piece of advice among the world's notices now and then, never the same twice in a row. */
export class HelpMessages {
  private tick: Disposable | null = null
  private last: SystemInfoRow | undefined

  constructor(private readonly say: (record: ChatRecord) => void) {}

  restart(): void {
    // Without this a second call would leave two timers running.
    this.stop()
    this.tick = setInterval(this.sayOne, this, EVERY_MS)
  }

  stop(): void {
    this.tick = disposeNull(this.tick)
  }

  private sayOne(): void {
    const rows = Object.values(getConfig('system_info_json') ?? {})
    const advice = rows.filter((row) => row.systemTitle === HELP)
    // With a single row of advice nothing would be left, so that one is repeated; with none at all
    // nothing is said.
    const others = advice.filter(({ id }) => id !== this.last?.id)
    const row = randomItem(others.length ? others : advice)
    if (!row) return
    this.last = row
    this.say({
      mtype: row.id,
      show: row.show,
      type: ChatType.notices,
      time: serverNow(),
      uId: 0,
      name: '',
      msg: {},
    })
  }
}
