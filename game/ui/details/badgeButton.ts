import type { RedPointView } from '../../../framework/ui/redPointView'
import type { Button } from '../../../framework/ui/widgets/button'

/** A button whose skin has a badge, such as "BtnRedBadgeSkin". */
export type BadgeButton = Button & { tip: RedPointView }
