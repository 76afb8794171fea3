import { externalInterface } from '../../../engine/host/capabilities'
import { Label } from '../../../engine/text/label'
import { getLocaleType } from '../../../framework/data/locale'
import { getSafeArea } from '../../core/util/safeArea'
import { INK } from '../../core/view/colours'

/** What is going on until the login, built in because the first steps are what loads the texts. */
const simplified = [
  '游戏加载成功',
  '获取登陆地址',
  '初始化SDK',
  '正在加载通用资源',
  '正在获取公告',
  '正在登陆账号',
  '正在登陆游戏',
]
const traditional = [
  '遊戲加載成功',
  '獲取登陸地址',
  '初始化SDK',
  '正在加載通用資源',
  '正在獲取公告',
  '正在登入賬號',
  '正在登入遊戲',
]

/** Stays after its view has gone; the next view has a new one. */
let label: Label | null = null

export function newStepLabel(): Label {
  label = new Label()
  const looks = { size: 18, textColor: INK, stroke: 2, strokeColor: 0xe9dcc0 }
  Object.assign(label, looks, { horizontalCenter: 0, bottom: 30 })
  return label
}

/** Names the step, from 1 to 7, under the boot picture or, before there is one, on the app shell's own. */
export function showLoadStep(step: number): void {
  const text = (getLocaleType() === 'zh_hant' ? traditional : simplified)[step - 1]
  if (!label) {
    externalInterface.call('printStep', text)
    return
  }
  label.bottom = 30 + getSafeArea().bottom
  label.text = text
}
