import type { Page } from 'playwright'
import { rest } from './rest'

declare const ombrel: any

/** What moves quickly would be over before the picture is taken. Time goes on with the next player. */
export async function stopTime(page: Page): Promise<void> {
  await page.evaluate(async () => {
    const source = '/engine/time/clock.ts'
    const { now, setClock } = await import(/* @vite-ignore */ source)
    const moment = now()
    setClock(() => moment)
  })
}

/**
 * For a view that goes by itself: stops the time as soon as it opens, with all that was to happen later, waits for its pictures,
 * and lets only `ms` pass then. It is known by its name, or by that of its class or skin.
 */
export async function catchView(
  page: Page,
  wanted: string,
  ms: number,
  begin: () => Promise<unknown>,
): Promise<void> {
  await page.evaluate(async (wanted) => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { now, setClock } = await load('/engine/time/clock.ts')
    const { clearTimeout, pendingTimers } = await load('/engine/time/timers.ts')
    const { UI } = ombrel
    const whole = globalThis as { isCaught?: boolean }
    whole.isCaught = false
    const look = ({ component: view }: any) => {
      if (![view.constructor.name, view.skinName, view.name].includes(wanted)) return
      UI.instance.removeEventListener('ADD', look)
      const moment = now()
      setClock(() => moment)
      for (const { id, kind } of pendingTimers()) if (kind === 'timeout') clearTimeout(id)
      whole.isCaught = true
    }
    UI.instance.addEventListener('ADD', look)
  }, wanted)
  await begin()
  await page.waitForFunction(() => (globalThis as { isCaught?: boolean }).isCaught)
  await rest(page, 20_000)
  await letPass(page, ms)
}

/** After the time was stopped: lets so much of it pass, however long the machine takes over it. */
export const letPass = (page: Page, ms: number): Promise<void> =>
  page.evaluate(async (ms) => {
    const source = '/engine/time/clock.ts'
    const { now, setClock } = await import(/* @vite-ignore */ source)
    const begin = now()
    const frame = 33
    for (let passed = frame; passed < ms + frame; passed += frame) {
      setClock(() => begin + Math.min(passed, ms))
      await new Promise((next) => setTimeout(next, frame))
    }
  }, ms)
