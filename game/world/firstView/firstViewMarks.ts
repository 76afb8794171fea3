import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'

/** Chapters whose first view a player has seen: a bit for each, 31 to a setting. */
const bits = 31

const settingOf = (group: number) => `mapFirstEnter_${Math.floor((group - 1) / bits)}`
const bitOf = (group: number) => 1 << ((group - 1) % bits)

export function hasShown(group: number): boolean {
  return (getGameSetValue(settingOf(group)) & bitOf(group)) !== 0
}

export function setShown(group: number): void {
  const setting = settingOf(group)
  setGameSetValue(setting, getGameSetValue(setting) | bitOf(group))
}
