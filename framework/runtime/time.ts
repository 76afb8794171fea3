import { formatDate } from './dateFormat'

const seconds = { d: 86400, h: 3600, m: 60 }

export const time = {
  format(date: Date | number, mask = 'yyyy-mm-dd HH:MM:ss'): string {
    return formatDate(typeof date === 'number' ? new Date(date) : date, mask)
  },

  /**
   * Time left by a mask of the runs d, h, m, s. Days fold into hours and hours into minutes where the mask lacks the
   * larger field; minutes never fold into seconds.
   */
  leftCountdown(left: number, mask = 'mm:ss', digits = 0): string {
    // Rounded as a whole first, so that 59.7 s reads 01:00 and not 00:60.
    const total = Math.max(0, Number(left.toFixed(digits)) || 0)
    const d = Math.floor(total / seconds.d)
    let h = Math.floor((total % seconds.d) / seconds.h)
    let m = Math.floor((total % seconds.h) / seconds.m)
    if (!mask.includes('d')) h += 24 * d
    if (!mask.includes('h')) m += 60 * h
    const fields: [RegExp, number, string][] = [
      [/d+/, d, String(d)],
      [/h+/, h, String(h)],
      [/m+/, m, String(m)],
      [/s+/, total % 60, (total % 60).toFixed(digits)],
    ]
    return fields.reduce(
      (text, [run, value, shown]) =>
        text.replace(run, (letters) => (letters.length === 2 && value < 10 ? `0${shown}` : shown)),
      mask,
    )
  },

  /** Until a moment given in milliseconds. */
  countdown(end: number, mask = 'mm:ss', digits = 0): string {
    return time.leftCountdown(time.getLeftTime(end), mask, digits)
  },

  getLeftTime(end: number): number {
    return Math.max(0, Math.ceil(end / 1000) - Math.ceil(Date.now() / 1000))
  },

  getFloorLeftTime(end: number): number {
    return Math.max(0, (end - Date.now()) / 1000)
  },
}
