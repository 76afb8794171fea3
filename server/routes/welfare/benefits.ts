/*
 * Connects requests about rewards earned outside the game to the features that decide on them.
 * Handlers read the parameters, hand over the player and shape the answer, and whether something
 * was already taken is left to the called functions.
 */
import { chooseService, claimAccountReward, claimSurvey, surveyStates } from '../../features/benefits'
import { codes, communityCodes } from '../../features/codes'
import { opens } from '../../world/modules'
import type { Routes } from '../route'

opens('question')

/**
 * Goes from the place to its code and from there to the rewards, so the page needs no list of its
 * own.
 */
const rewardsOf = (place: keyof typeof communityCodes) => codes.get(communityCodes[place])

/** For what players do outside the game. */
export const benefitRoutes = {
  /** Where they meet. The codes that they find there bring what is shown here. */
  'cm.a': ({ base }) => ({
    i: {
      qq: '860123456',
      key: 'jianghu',
      awds: rewardsOf('group'),
      fb: `${base}/hosts/community`,
      fbAwds: rewardsOf('social'),
    },
  }),

  'cm.f': ({ player, view }) => view.follow('Common.getSurveyList', () => ({ l: surveyStates(player) })),
  'cm.g': ({ player, params }) => ({ awards: claimSurvey(player, params.int('id')) }),
  'awd.b': ({ player }) => ({ awards: claimAccountReward(player, 'certification') }),
  'awd.d': ({ player }) => ({ awards: claimAccountReward(player, 'account') }),

  'u.ac': ({ player, params }) => {
    // Whatever is not recognised as line counts as wechat.
    chooseService(player, params.says('type', 'line') ? 'line' : 'wechat')
    return undefined
  },
} satisfies Routes
