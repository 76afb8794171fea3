/*
 * Says when friends, the sect and idle training have something for the player. Each row pairs its
 * gates (feature, function, and often membership of a sect) with the events it hears and a test.
 * Tests read player fields, growth tables and the bag directly, while RedDotBase builds rows from
 * a path in the server's flags. Where war or training changes things by time alone, the test books
 * the next moment through red.at.
 */
import { PropModel } from '../../../core/items/propModel'
import { serverBadge } from '../../../core/net/serverBadge'
import { getUserField } from '../../../core/player/userField'
import { isOver } from '../../../core/time/gameDay'
import { getHangTs, getMaxSettleTime, isHanging } from '../../../models/newWuxue/idle'
import { GroupTaskModel } from '../../../models/quests/groupTaskModel'
import { tableRows } from '../../../models/tableRows'
import { FunKey } from '../../../shared/funKey'
import { isReadyToRise } from '../../../shared/growth/positions'
import { PropId } from '../../../shared/propIds'
import { DAY } from '../../../shared/time'
import { getGroupWarDetailTime, getGroupWarInfo } from '../../../world/events/eventSchedule'
import { friendNews } from '../keepers/friendChat'
import { RedDotBase, type RedRow } from '../redRow'

/** What friends and the sect have for the player: respects, quests, teaching, positions and idle training. */

export const FriendChatRed: RedRow = {
  feature: 'chat',
  fun: FunKey.chat,
  hears: ['ON_NEW_FRIEND_MESSAGE_IN', 'ALL_FRIEND_MESSAGE_READ', 'RedDot.getInfo'],
  // A false from friendNews must win over the server's flag, so this is ?? and not ||. The server
  // is asked when the client has nothing of its own to say.
  test: () => friendNews() ?? serverBadge('friendChat.state'),
}

/**
 * A missing list counts as nothing paid.
 */
const hasPaid = (respect: string) => !!getUserField('worship')?.includes(respect)

export const LikeRankRed: RedRow = {
  feature: 'newRank',
  fun: FunKey.rankLike,
  hears: ['user_worship_change'],
  test: () => [1, 2, 3].some((place) => !hasPaid(`svFp_${place}`)),
}

/** While sects are at war nobody pays respects. */
export const LikeGroupRed: RedRow = {
  feature: 'groupAudience',
  fun: FunKey.groupLike,
  needs: 'group',
  hears: ['user_worship_change', 'event_info_change'],
  // Books the next change whether or not the mark is lit now. With a war from 100 to 1800, a test
  // at 0 books 100, and one at 100 goes dark and books 1800.
  test: (red) => {
    const war = getGroupWarInfo()
    const begin = getGroupWarDetailTime()
    if (war && !isOver(war.et)) red.at(isOver(begin) ? war.et : begin)
    return !(war && isOver(begin) && !isOver(war.et)) && !hasPaid('groupFp_1')
  },
}

export const WuxueShopRed: RedRow = {
  feature: 'lottery',
  fun: FunKey.wuxueShop,
  needs: 'group',
  hears: ['card_cost_change'],
  counts: [PropId.bc],
  // A cost of 0 gives no mark; a cost of 5 with 5 in hand does.
  test: () => {
    const cost = getUserField('cardShopCost')
    return cost > 0 && PropModel.hasEnough(PropId.bc, cost)
  },
}

export const GroupTaskGetRed: RedRow = {
  feature: 'groupMap',
  fun: FunKey.groupTask,
  needs: 'group',
  hears: ['group_task_change'],
  test: () => GroupTaskModel.getCurrent()?.index === 0,
}

export const GroupTeachRed: RedRow = {
  feature: 'groupMap',
  fun: FunKey.teach,
  needs: 'group',
  hears: ['user_teachDict_change'],
  later: true,
  // Each currency is named once, however many rows cost it. A change in the bag can then light the
  // mark without an event.
  counts: () => [...new Set(tableRows.ids('yaoyu').map((id) => tableRows.row('yaoyu', id)!.costPropId))],
  // The last row of a line has no id + 1, so it is never due, however much the player owns.
  test: () =>
    Object.values(getUserField('teachDict') ?? {}).some((id) => {
      const row = tableRows.row('yaoyu', id)
      return !!row && !!tableRows.row('yaoyu', id + 1) && PropModel.hasEnough(row.costPropId, row.cost)
    }),
}

export const GroupPositionChallengeRed: RedRow = {
  feature: 'position',
  fun: FunKey.position,
  needs: 'group',
  hears: [
    ...(['user_lv_change', 'user_arm_change', 'wuxue_property_change'] as const),
    ...(['group_pos_change', 'user_equip_master_change'] as const),
  ],
  // The row of the present position holds the terms for rising, and there must be a next one to
  // rise to.
  test: () => {
    const user = getUserField()
    const row = tableRows.row('group_position', user.pos)
    return !!row && !!tableRows.row('group_position', user.pos + 1) && isReadyToRise(row, user)
  },
}

const hill = { fun: [FunKey.group, FunKey.communicate], needs: 'group' } as const

export const HouseRewardRed = RedDotBase('gpHouse.state', hill)
export const HouseTimesRed = RedDotBase('gpHouse.times', hill)

// Idle training

const idle = { feature: 'settle', fun: FunKey.guaji } as const

export const GetSettleRewardRed: RedRow = {
  ...idle,
  hears: ['settle_change', 'user_vip_change'],
  // isHanging comes first, so no moment is booked without training. Until it is full, red.at books
  // that time and its result leaves the mark dark.
  test: (red) => {
    const full = getHangTs() + getMaxSettleTime()
    return isHanging() && (isOver(full) || red.at(full))
  },
}

export const GetTeachRed = RedDotBase('quickHang.state', idle)

export const HookAwardRed: RedRow = {
  ...idle,
  hears: ['user_hangGiftTime_change'],
  test: () => getUserField('hangGiftTime') >= DAY,
}
