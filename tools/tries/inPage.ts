import type { Page } from 'playwright'

/** The page marks each task of which the trial itself did a part. */
export const OWN_WORK = 'own work'

/** Calls what one of the modules beside this one has that run in the page. */
export function call<T>(
  page: Page,
  module: 'finger' | 'left' | 'views' | 'writing',
  name: string,
  ...args: unknown[]
): Promise<T> {
  return page.evaluate(
    async ([module, name, args]) => {
      const source = `/tools/tries/${module}.ts`
      return (await import(/* @vite-ignore */ source))[name](...args)
    },
    [module, name, args] as const,
  )
}
