/*
 * Takes a new player through face, past and name, and later sells changes of face. `born` holds
 * the progress: 0 before a face is chosen, 1 after it and 2 once the past is answered. The
 * handlers can be repeated after a lost answer, because they compare the request with what is
 * stored before giving or charging. Input is checked completely before the player is changed.
 */
import {
  AvatarPart,
  type AvatarSkin,
  FACE_COST,
  type FacePart,
  FacePartRanges,
  Gender,
  SHAVEN,
} from '../../game/shared/avatar'
import { born } from '../../game/shared/growth/rows/born'
import { GuideBit } from '../../game/shared/guideBits'
import { parsePrizes } from '../../game/shared/prizes'
import { PropId } from '../../game/shared/propIds'
import { randomTalent } from '../../game/shared/randomTalent'
import { sects } from '../../game/shared/world/sects'
import { chosenName, freeName } from '../features/birth'
import { reportGuide } from '../features/guide'
import { Params } from '../params'
import { badParam, Refusal, Status } from '../refusal'
import { give, owned, take } from '../world/holdings'
import { opens } from '../world/modules'
import type { Player } from '../world/player'
import type { Routes } from './route'

const shaolin = 1

opens('guide')

export const birthRoutes = {
  /** A face: free for who is just being made, and for who has it already. */
  'u.f': ({ player, params, world }) => {
    const { i } = player
    const sex = params.within('sex', Gender.male, Gender.female)
    const skin = faceIn(player, params, sex)
    if (player.born < 2) {
      // A provisional name is drawn for the first face and again when the sex changes; repeating
      // the request with the same sex keeps the name.
      if (!player.born || sex !== i.sex) i.uNa = freeName(world, player, sex)
      // Only a real difference costs something. The comparison uses the face after faceIn has
      // adjusted it, so a member of sect 1 does not pay for sending other hair that is replaced
      // anyway.
      player.born = 1
    } else if (skin.some((part, at) => part !== i.skin[at])) payForFace(player)
    i.sex = sex
    i.skin = skin
    return {}
  },

  /** What the player was before the story begins. */
  'u.z': ({ player, params }) => {
    // A repeated request succeeds without handing out the rewards again.
    if (player.born === 2) return {}
    if (!player.born) throw new Refusal(Status.failed, '请先选择容貌')
    const chosen = new Params(params.record('choose'))
    // All answers are looked up before the first reward is given, so a missing or unknown one
    // refuses the request with nothing handed out.
    const answers = Object.values(born).map(({ id, ans }) => {
      const answer = ans.find((one) => one.id === chosen.int(String(id)))
      if (!answer) throw badParam('choose')
      return answer
    })
    const { uId, cardTalents } = player.i
    for (const { reward, position, random } of answers) {
      if (reward) give(player, parsePrizes(reward))
      const own = randomTalent(uId)
      // The entry from `random` is spread last and replaces a `position` entry for the same talent
      // instead of adding to it: 2 from `position` and 3 from `random` give 3 points, not 5.
      const talents = { ...position, ...(random && { [own]: random[own]! }) }
      for (const [number, points] of Object.entries(talents)) cardTalents[number]!.val += points
    }
    player.born = 2
    return {}
  },

  /** The name by which the story calls the player. Later ones cost a card. */
  'u.a': ({ player, params, world }) => {
    const { i } = player
    const name = chosenName(world, player, params.text('name'))
    // Once the fight2 bit is set the name is fixed here, but sending the present one again still
    // succeeds.
    if (name !== i.uNa && i.guide & GuideBit.fight2) throw new Refusal(Status.failed, '已经取过名字')
    i.uNa = name
    i.guide |= GuideBit.name
    return {}
  },

  'u.l': ({ player, params }) => ({ awards: reportGuide(player, params.int('step')) }),
} satisfies Routes

/** The sex and the eight parts; whatever stands behind them is nothing that players choose. */
function faceIn({ i }: Player, params: Params, sex: Gender): AvatarSkin {
  const sent = params.record('skin')
  const ranges = Object.entries(FacePartRanges[sex === Gender.male ? 'male' : 'female'])
  const skin: AvatarSkin = [sex]
  for (const [part, ids] of ranges) {
    const at = AvatarPart[part as FacePart]
    // Takes the id from the permitted list by strict equality, so text, gaps and ids of the other
    // sex find no match. Entries beyond the known parts are not read and thus drop out.
    const chosen = ids.find((id) => id === sent[at])
    if (chosen === undefined) throw badParam('skin')
    skin[at] = chosen
  }
  if (sent[AvatarPart.gender] !== sex) throw badParam('skin')
  // A sect whose value is 3, or that has none, allows either sex; otherwise a member has to keep
  // the present one.
  const takes = sects[i.group]?.sex
  if (takes && takes !== 3 && sex !== i.sex) throw new Refusal(Status.failed, '本门弟子无法更换性别')
  // Replaces the hair only after the sent one has passed the check, so even here an invalid id is
  // refused.
  if (i.group === shaolin) skin[AvatarPart.hair] = SHAVEN
  return skin
}

/**
 * A mask is preferred to ingots. If neither suffices, take refuses and the caller has not yet
 * stored the new face.
 */
function payForFace(player: Player): void {
  if (owned(player, PropId.yirong)) take(player, PropId.yirong, 1)
  else take(player, PropId.gc, FACE_COST)
}
