/*
 * Builds the places of the guild battle, at home and across servers, and the script that runs in
 * those where players may fight. One seat is contested there: taking it strengthens the holder and
 * starts a chain of payments to his guild, which ends when a payment finds nobody in the seat.
 * Whoever falls or leaves gives the seat up. The first arrival also plans a master for the middle
 * of the battle, whose fall pays everybody who hurt him.
 */
import { type BattleId, battleMapIds, PAY_EVERY, PEACE_MAP } from '../../../game/shared/events/guildBattle'
import { EntryRefusal, FightHeadType, FightType } from '../../../game/shared/fight'
import { battleMaps } from '../../../game/shared/growth/rows/guildBattle'
import { PropId } from '../../../game/shared/propIds'
import { dailyMasters } from '../../../game/shared/world/masters'
import { villager } from '../../../game/shared/world/places'
import { arenaKey, joinBattle, openBattle, winPoints } from '../../features/guildBattle'
import { Refusal } from '../../refusal'
import type { Call } from '../../routes/route'
import type { Player } from '../../world/player'
import type { World } from '../../world/world'
import { refuse } from '../chapters/common'
import { coolDown } from '../coolings'
import { isHuman } from '../fighters'
import { type BossKill, type Place, places, type SceneScript, type Share } from '../place'
import type { Scene } from '../scene'
import { whyNot } from '../targets'
import { groundOf } from '../trials/events'
import { holderOf, seatOf, seats } from './seats'

/** Seconds until somebody who has fallen may come back to the same arena. */
const COOLING = 60
/** Whoever holds it is so much stronger. */
const HOLDING = { atk: 0.2, def: 0.2 }
/** Rivals who come, and by how many levels at least they are weaker: against equals who hold it nobody wins. */
const [RIVALS, WEAKER] = [4, 3]

/** A master who comes in the middle of the battle is worth so many points. */
const MASTER_POINTS = 100
/**
 * The last row not above this level, which is the nearest one only while the rows rise by level.
 * Below all of them the first row serves.
 */
const masterFor = (lv: number) => dailyMasters[1].findLast((master) => master.lv <= lv) ?? dailyMasters[1][0]!

/** Who tells newcomers about the others. */
const HOST = 30

/**
 * Nothing without a world or an open battle, so callers have to check before they pay points.
 */
const battleOf = (id: BattleId, { i }: Player, world?: World) => world && openBattle(world, i.sId, id)

/** One stands there, the others want his place. */
function arenaRules(id: BattleId, grade: number): SceneScript {
  // Called when somebody gains the seat and again, without one, when he loses it; the second call
  // takes the strength back. The holder drops his target, and timeSpot tells when his next payment
  // is due.
  const { action, fell, stand, strive } = seats(1, (scene, who, seat) => {
    scene.strengthen(who, 'arena', seat ? HOLDING : undefined)
    if (seat) {
      scene.turn(who, null)
      scene.after(PAY_EVERY, 'pay')
    }
    return { timeSpot: seat ? scene.now + PAY_EVERY : 0 }
  })

  return {
    wake(scene) {
      scene.after(1, 'strive')
    },
    came(scene, { player }) {
      // The battle is looked up by the player's server, which is why the master is planned here
      // and not on waking. Only the first arrival plans him: 200 seconds into a battle of 1800 he
      // is 700 away. If the first one comes after the middle, there is no master.
      const round = battleOf(id, player!, scene.world)
      if (!round) return
      joinBattle(player!, round)
      const middle = (round.start + round.end) / 2
      if (!scene.state.isPlanned && scene.now < middle) scene.after(middle - scene.now, 'master')
      scene.state.isPlanned = true
    },
    action,
    // The seat is given up first. Only human players then have to wait; residents get no
    // cool-down.
    fell(scene, dead, by) {
      fell(scene, dead, by)
      if (isHuman(dead)) coolDown(dead.player!, scene.place.sceneId, scene.now + COOLING)
    },
    left: (scene, who) => stand(scene, who),
    steps: {
      // The holder is read after the seats have been contested, so a new one counts at once.
      // Players with automatic fighting turn on him if they have no seat, no target still present,
      // and nothing forbids the attack.
      strive(scene) {
        strive(scene)
        const holder = holderOf(scene, 1)
        for (const one of scene.players()) {
          const isIdle = isHuman(one) && !seatOf(one) && !scene.get(one.target)
          if (!isIdle || !one.player!.i.pvpSets.auto || !holder) continue
          if (!whyNot(scene as Scene, one, holder)) scene.turn(one, holder)
        }
      },
      // Pays whoever sits there now, not whoever sat there when it was planned. Without a holder
      // or a battle the chain stops, and the next one to take the seat starts it again.
      pay(scene) {
        const holder = holderOf(scene, 1)
        const round = holder && battleOf(id, holder.player!, scene.world)
        if (!round) return
        winPoints(scene.world!, holder!.player!, round, grade)
        scene.after(PAY_EVERY, 'pay')
      },
      // Chosen by the level of the place, not by that of the players present.
      master(scene) {
        scene.add({ cId: masterFor(scene.place.lv).id, kind: FightHeadType.Boss })
      },
    },
  }
}

/** Everybody who has hurt him gets something, and the guild of his owner its points. */
function masterShares({ scene: { world }, owner, hurt }: BossKill, id: BattleId, lv: number): Share[] {
  // Without an owner no guild gets points, but the awards remain. They go by the level of the
  // place: at 60, 12000 for each who hurt him.
  const round = owner && battleOf(id, owner.player!, world)
  if (round) winPoints(world!, owner.player!, round, MASTER_POINTS)
  return [...hurt.keys()].map((to) => ({ to, awards: [{ propId: PropId.sc, num: 200 * lv }] }))
}

/**
 * Unknown maps are refused first, since the grade is looked up further down without a check.
 */
function battlePlace({ world, player }: Call, id: BattleId, cId: number): Place {
  if (!battleMapIds.includes(cId)) refuse('没有这个地方')
  const { sId, lv, guildId } = player.i
  const isPeace = cId === PEACE_MAP
  return {
    key: arenaKey(id, cId, sId),
    ...groundOf(id, cId, sId),
    cId,
    type: FightType.guildBattle,
    lv,
    // On the peaceful map players cannot attack each other. As a contest the place keeps deaths
    // out of feuds, and with no return the fallen are soon out.
    pk: () => (isPeace ? 0 : 1),
    reborns: 0,
    contest: true,
    passing: true,
    residents: RIVALS,
    levels: [1, lv - WEAKER],
    // Only residents of other guilds come, as rivals for the player whose call makes the place.
    lives: ({ i }) => i.guildId > 0 && i.guildId !== guildId,
    // Being led makes no difference here: a chase opens neither a closed battle nor the way for
    // somebody without a guild.
    admits({ i }) {
      if (!openBattle(world, i.sId, id)) throw new Refusal(EntryRefusal.notYet, '活动未开启')
      if (!i.guildId) throw new Refusal(EntryRefusal.notYet, '侠士未加入帮会')
    },
    spawns: isPeace ? [villager(HOST)] : [],
    shares: (kill) => masterShares(kill, id, lv),
    ...(!isPeace && { script: arenaRules(id, battleMaps[cId]!.grade) }),
  }
}

// Both kinds share all rules; the id decides which battle is looked up and keeps their scenes
// apart.
places.guildBattle = (call, cId) => battlePlace(call, 'guildBattle', cId)
places['cross crossGuildBattle'] = (call, cId) => battlePlace(call, 'crossGuildBattle', cId)
