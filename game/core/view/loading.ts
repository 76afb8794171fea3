import { resources } from '../../../engine/resource/resourceManager'

/** Loads resources or addresses one after the other. Gives those that came; what fails is no error. */
export async function preloadRes(names: string[]): Promise<string[]>
export async function preloadRes(name: string): Promise<string | null>
export async function preloadRes(names: string | string[]): Promise<string | null | string[]>
export async function preloadRes(names: string | string[]): Promise<string | null | string[]> {
  if (typeof names === 'string') return loadOne(names)
  const loaded: string[] = []
  for (const name of names) if (await loadOne(name)) loaded.push(name)
  return loaded
}

async function loadOne(name: string): Promise<string | null> {
  if (resources.get(name) !== undefined) return name
  try {
    await (resources.knows(name) ? resources.load(name) : resources.loadUrl(name))
    return name
  } catch {
    return null
  }
}
