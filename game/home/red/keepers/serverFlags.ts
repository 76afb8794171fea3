import { cache } from '../../../../framework/data/cache'
import { on } from '../../../../framework/runtime/events'
import { getUserField } from '../../../core/player/userField'
import { fetchBlock } from '../fetchBlock'

const block = 'RedDot.getInfo'

/** The home asks for them once, and the connection may have been lost just then. */
on('socket_connected', () => {
  if (getUserField() && !cache.has(block)) void fetchBlock('u.q', block)
})
