import type { Texture } from '../../../engine/display/texture'
import { resources } from '../../../engine/resource/resourceManager'

/**
 * A group for a view that is about to open. Each picture goes to the graphics card as it comes: all of them together would hold
 * up the view's first frame.
 */
export const loadPictures = (group: string): Promise<void> =>
  resources.loadGroup(group, (_done, _all, name) => {
    // There may be data among them.
    const content: Partial<Texture> | undefined = resources.get(name)
    content?.send?.()
  })
