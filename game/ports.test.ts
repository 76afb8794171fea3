import { expect, test } from 'vitest'

const sources = import.meta.glob<string>(['./**/*.ts', '!**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
})

/** What lower layers ask of features still to be built. A line goes when its feature answers; none comes back. */
const awaited: string[] = []
/** Lists of which each has its own feature. */
const parts = ['worldPorts.bossLists.heroLand']

test('nobody forgets what lower layers ask of the features above them', () => {
  const code = Object.values(sources).join('\n')
  const ports = [...code.matchAll(/^export const (\w+Ports?) = \{\n(.*?)^\}/gms)].flatMap(
    ([, name, members]) => [...members.matchAll(/^ {2}(\w+):/gm)].map(([, member]) => `${name}.${member}`),
  )
  const isFilled = (port: string) => new RegExp(`\\b${port.replace('.', '\\.')}(\\.\\w+)? = `).test(code)
  expect(ports.length).toBeGreaterThan(20)
  expect([...ports, ...parts].filter((port) => !isFilled(port)).sort()).toEqual(awaited)
})
