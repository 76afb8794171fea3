import { resources } from '../../../engine/resource/resourceManager'

/** What lies behind a part of a sect's inner level; nothing where no picture does. */
export function sectBackground(mission: number, part: number): string | undefined {
  return ['jpg', 'png']
    .map((type) => `bg_mission_${mission}_${part}_${type}`)
    .find((name) => resources.knows(name))
}

/** Pictures of a sect's scene: before its gate and behind it. */
export function sectSceneRes(sect: number): string[] {
  const outer = 100_001 + sect * 100
  const inner = [1, 2, 3].map((part) => sectBackground(outer + 1, part))
  return [`bg_mission_${outer}_jpg`, ...inner].filter((name) => name !== undefined)
}
