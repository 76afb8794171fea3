/*
 * Opens the ranking panel on three different lists, and the preview of rewards, straight through
 * openGrown with no further taps.
 */
import { openGrown } from '../player'
import type { Screen } from '../screen'

/**
 * The array after the level holds the opener's arguments; the object that may follow changes the
 * player, as the guild name does for the guild ranking.
 */
export const screens: Screen[] = [
  {
    name: 'ranking',
    shows: 'NewRankPanel',
    steps: openGrown('linchong', 'openRank', 42, [null, 'svFp', 'svFp']),
  },
  {
    name: 'ranking-guilds',
    shows: 'NewRankPanel',
    steps: openGrown('luzhishen', 'openRank', 42, [null, 'guild2', 'guild2', {}, 'lg.ra'], {
      guild: '听雪楼',
    }),
  },
  {
    name: 'ranking-sect',
    shows: 'NewRankPanel',
    steps: openGrown('wusong', 'openRank', 42, [null, 'GroupRank', 'groupFp', { gId: 2 }, 'r.j']),
  },
  {
    name: 'reward-preview',
    shows: 'RewardPreview2',
    steps: openGrown('ruanxiaoer', 'openRewardPreview', 42, ['cityWar']),
  },
]
