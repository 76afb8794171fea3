/**
 * What the game says in the chat: its template below, by a name of `game/shared/chat.ts`. The server sends the number
 * and what to fill in as "push.chat".
 */

import { SystemText } from '../../shared/chat'
import { byId } from '../../shared/growth/rows/table'

/**
 * Kinds of headings; what has 1 or 3 under `show` also runs across the screen. Letters have a `title`. Help is said now and then
 * by itself, with nothing to fill in.
 */
const [system, adventure, guild, help] = [1, 2, 3, 4]

const advice = [
  '主线任务指明去路，点一点左侧的任务，便知该往何处。',
  '体力会随时间恢复，击败首领需要耗费体力。',
  '装备强化、武学精进、神兵淬炼，样样都能提升战力。',
  '战力不足时，不妨先到前一处地界历练一番。',
  '杀戮值过高者，人人得而诛之，行走江湖需谨慎。',
  '加入门派之后，可领取门派任务与俸禄。',
  '行囊中的礼包记得打开，莫让宝物蒙尘。',
  '首领重生需要时间，可在地图上订阅提醒。',
]

export default byId([
  { id: SystemText.treasureFound, systemTitle: adventure, show: 1, desc: '{name}闯荡江湖，喜获{reward}！' },
  { id: SystemText.guildJoined, systemTitle: guild, show: 0, desc: '{name}加入了帮会。' },
  { id: SystemText.guildLeft, systemTitle: guild, show: 0, desc: '{name}离开了帮会。' },
  {
    id: SystemText.guildBossOpened,
    systemTitle: guild,
    show: 0,
    desc: '帮会已开启{name}的挑战，速回帮会迎战！',
  },
  { id: SystemText.prefixWanted, systemTitle: guild, show: 0, desc: '{name}请帮主设定帮会前缀。' },
  ...advice.map((desc, at) => ({ id: 401 + at, systemTitle: help, show: 0, desc })),
  { id: SystemText.felled, systemTitle: adventure, show: 0, desc: '击败{name}' },
  { id: SystemText.won, systemTitle: adventure, show: 0, desc: '击败{name}，获得{reward}' },
  {
    id: SystemText.welcome,
    systemTitle: system,
    show: 0,
    title: '初入江湖',
    desc: '少侠初到江湖，前路漫漫。随信附上几瓶金疮药，累了便歇一歇，莫要逞强。',
  },
  {
    id: SystemText.hunted,
    systemTitle: system,
    show: 0,
    title: '江湖险恶',
    desc: '少侠名声渐起，难免有人寻衅。若遭人毒手，可凭追捕令复仇；若遇恶名昭著之徒，亦可凭此令将其缉捕。随信附上两枚，望善用之。',
  },
  {
    id: SystemText.brotherRank,
    systemTitle: system,
    show: 0,
    title: '首徒排行',
    desc: '上周挑战本门大师兄，少侠用时之短排在第{rank}名。师门备下薄礼，以资勉励。',
  },
])
