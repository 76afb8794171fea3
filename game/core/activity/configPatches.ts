/**
 * Rewrites a round record in place from a configuration: rank rounds get several fields, two
 * activity ids get values picked out of it, and other rounds take the whole of it as `detail`.
 */
type Fields = Record<string, any>

const rankParts = ['limitBuy', 'limitRecharge', 'limitTask', 'multiLimitTask']
const rankExtras = ['dailyTask', 'limitadvertising']

/** Puts the design that a server made for one round in the place of the client's own. */
export function patchActivity(round: Fields, activityId: string, conf: Fields): void {
  if (round.detail && round.achievement && String(round.activityName).includes('Rank')) patchRank(round, conf)
  else if (activityId === 'limitRecharge') {
    round.detail = conf.recharge
    round.type = conf.type?.[0]?.type ?? 0
  } else if (activityId === 'limitCost') {
    const { type = 0, cost = 0, costType = 0 } = conf.activity?.[0] ?? {}
    Object.assign(round, { detail: conf.recharge, type, cost, costType })
  } else round.detail = conf
}

function patchRank(round: Fields, conf: Fields): void {
  round.detail = conf.detail
  // An empty list counts as no achievement; then four lists that fall back to [] stand in, with
  // the extras just where given.
  round.achievement = conf.achievement?.length
    ? conf.achievement
    : {
        ...Object.fromEntries(rankParts.map((name) => [name, conf[name] ?? []])),
        ...present(conf, rankExtras),
      }
  // Where the configuration has null or nothing, the round keeps its own value.
  Object.assign(round, present(conf, ['svRank', 'gift']))
}

function present(conf: Fields, names: string[]): Fields {
  return Object.fromEntries(names.filter((name) => conf[name] != null).map((name) => [name, conf[name]]))
}
