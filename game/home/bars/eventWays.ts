import { OpenModule } from '../../core/openers/openModule'

/** Where an announced event leads, by its name in the strip or in the list of activities. */
const ways: Record<string, () => unknown> = {
  wlks: () => OpenModule.openRankActivity(),
  crossRankActivity: () => OpenModule.openRankActivity('cross'),
  visitCapital: () => OpenModule.openVisitCapital('begin', 'palace'),
  palace: () => OpenModule.openVisitCapital('begin', 'palace'),
  crossVisitCapital: () => OpenModule.openVisitCapital('begin', 'crossPalace'),
  crossPalace: () => OpenModule.openVisitCapital('begin', 'crossPalace'),
  crossGuildBattle: () => OpenModule.openGuildBattle('begin', 'crossGuildBattle'),
  crossArena: () => OpenModule.openArena('cross'),
  bloodyBattle: () => OpenModule.openBloodyBattle(),
  practice: () => OpenModule.openBloodyBattle(),
  crossToken: () => OpenModule.openCrossToken('begin'),
  yumenPass: () => OpenModule.openCrossToken('begin'),
  tomb: () => OpenModule.openTomb(),
  crossTomb: () => OpenModule.openTomb(),
  heroLand: () => OpenModule.openHeroLand(),
}

export function openEvent(name: string): void {
  if (Object.hasOwn(ways, name)) void ways[name]!()
}
