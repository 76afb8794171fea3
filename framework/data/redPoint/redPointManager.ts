import type { RedRule } from './redRule'

type Factory = (argument: string) => RedRule | null

const byName = new Map<string, RedRule>()
const factories = new Map<string, Factory>()

export const RedPointManager = {
  /** In the order of registration; entering the game walks them. */
  rules: [] as RedRule[],

  /** The first rule of a name is the one that is found. */
  injection(rule: RedRule): void {
    RedPointManager.rules.push(rule)
    if (!byName.has(rule.name)) byName.set(rule.name, rule)
  },

  /** "prefix:argument" asks the prefix's factory every time. */
  getRule(name: string): RedRule | null {
    if (!name.includes(':')) return byName.get(name) ?? null
    const [prefix, argument] = name.split(':')
    return factories.get(prefix)?.(argument) ?? null
  },

  dynamic(prefix: string, factory: Factory): void {
    factories.set(prefix, factory)
  },
}
