/*
 * Looks up which opening belongs to a manual's number and builds it for one blow. getEffect only
 * constructs the effect; its timers and movies start when the caller runs execute on it.
 */
import { SecretSkillBeam, SecretSkillQuickBeam } from './beams'
import type { ManualPlace, SecretSkillHitEffect } from './secretSkillHitEffect'
import {
  SecretSkillPassShot,
  SecretSkillQuickShot,
  SecretSkillSlowShot,
  SecretSkillStoryShot,
  SecretSkillTwinShot,
  SecretSkillVolley,
} from './shots'

type Kind = new (place: ManualPlace, id: number) => SecretSkillHitEffect

const kinds = new Map<number, Kind>([
  [1510602, SecretSkillPassShot],
  [1510803, SecretSkillBeam],
  [1510612, SecretSkillQuickBeam],
  [1510804, SecretSkillSlowShot],
  [1510805, SecretSkillSlowShot],
  [1511004, SecretSkillStoryShot],
  [1510401, SecretSkillTwinShot],
  [1510609, SecretSkillVolley],
])
for (const id of [1510402, 1510404, 1510604, 1510606, 1510608, 1510610, 1510611, 1510807])
  kinds.set(id, SecretSkillQuickShot)

export const SecretSkillEffects = {
  /** Nothing for manuals whose blows strike at once. */
  getEffect(place: ManualPlace): SecretSkillHitEffect | null {
    // Some records name the worn manual by its number alone.
    const worn = place.atk.getUserInfo?.cardEso as { id: number } | number | undefined
    // A cardEsoId of 0 counts as none, and the worn manual is used. If that is undefined too,
    // Number gives NaN, which is no key of the map, so the result is null.
    const id = Number(place.cardEsoId || (typeof worn === 'object' ? worn.id : worn))
    const Kind = kinds.get(id)
    return Kind ? new Kind(place, id) : null
  },
}
