/*
 * Supplies the fixed notices of a server, with the gift code taken from the codes themselves so
 * that the two agree.
 */
import { WELCOME_CODE } from './codes'

export interface Notice {
  /** 1 about the game, 2 about an update, 3 about an event, whose category is `icon`. */
  type: 1 | 2 | 3
  /**
   * Counted within a type: the update notice begins at 1 again.
   */
  sort: number
  icon?: string
  title: string
  content: string
}

/**
 * Builds new objects at each call, so callers share none.
 */
export function startNotices(): Notice[] {
  return [
    {
      type: 1,
      sort: 1,
      title: '江湖初见',
      content:
        '少侠，欢迎踏入江湖。<br/><br/>输入任意账号与密码即可开始，新账号会自动注册。<br/>角色与进度保存在本机，关闭页面后再来，江湖仍在原处。',
    },
    {
      type: 1,
      sort: 2,
      title: '行走须知',
      content: '请妥善保管账号与密码。同一角色只能在一处登录，后来者进，先到者出。',
    },
    {
      type: 1,
      sort: 3,
      title: '见面之礼',
      content: `初来乍到，囊中莫羞涩。<br/><br/>在个人信息中兑换礼包码 ${WELCOME_CODE}，可领取元宝与铜钱。`,
    },
    { type: 2, sort: 1, title: '开服公告', content: '二十六处江湖已经开启，新区「云梦泽」恭候各路英雄。' },
  ]
}
