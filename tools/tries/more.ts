import type { Left } from './left'

/** What has become more, as words; news and what comes with time is less than `from`. */
export function more(before: Left, after: Left, from = 1): string[] {
  return Object.entries(after).flatMap(([name, count]) => {
    const added = count - (before[name] ?? 0)
    return added >= from ? [`${added} more ${name}`] : []
  })
}
