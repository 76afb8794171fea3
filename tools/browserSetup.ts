/*
 * Runs leaveScreenUndrawn once, as soon as this module is loaded.
 */
import { leaveScreenUndrawn } from '../engine/display/undrawn'

leaveScreenUndrawn()
