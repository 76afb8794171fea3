type Class = new (...args: any[]) => any

const classes = new Map<string, Class>()

/** Names a class for skins and late bundles. Data never reaches further than this list. */
export function registerClass(name: string, type: Class): void {
  classes.set(name, type)
}

export function findClass<T extends Class = Class>(name: string): T | undefined {
  return classes.get(name) as T | undefined
}
