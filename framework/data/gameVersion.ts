import { resources } from '../../engine/resource/resourceManager'
import { is } from '../runtime/is'
import { wx } from '../runtime/miniGame'

/** What a mini-game build carries about itself: list versions by name, "version" and "buildTime" to show. */
export type GameVersion = Record<string, string>

const file = 'resource/gameVersion.txt'
let version: GameVersion | null = null

/** The version record once it has been read, for places that cannot wait. */
export function knownGameVersion(): GameVersion | null {
  return version
}

export async function getGameVersion(): Promise<GameVersion> {
  if (!is.xyx() && !is.baidu()) return { buildTime: '' }
  version ??= parse(is.baidu() ? await resources.loadUrl(file, 'text') : wx.readPackedFile(file))
  return version
}

function parse(text: string): GameVersion {
  const pairs = text.split(/\r?\n/).map((line) => line.split('='))
  return Object.fromEntries(pairs.filter((pair) => pair.length === 2 && pair[0] && pair[1]))
}
