import type { Page } from 'playwright'

/** What stays in the page: listeners, timers and loaded pictures. */
export async function left(page: Page): Promise<number[]> {
  return page.evaluate(async () => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { bus } = await load('/framework/runtime/events.ts')
    const { pendingTimers } = await load('/engine/time/timers.ts')
    const lists = [...bus.lists.values()] as { items: unknown[] }[]
    const listeners = lists.reduce((sum, { items }) => sum + items.length, 0)
    return [listeners, pendingTimers().length, Object.keys((globalThis as any).loadedMap).length]
  })
}
