import { Stage } from '../../../engine/display/stage'
import { loadBootPicture } from '../bootView/bootPicture'
import { registerFirstFont } from '../bootView/firstFont'
import { Main } from './main'

export { Main }

/** Puts the game into the page element. */
export async function startGame(host: HTMLElement): Promise<void> {
  registerFirstFont()
  // What fails here is tried again, and reported, when the picture is to be shown.
  void loadBootPicture().catch(() => {})
  // Of the colour of the page's own paper.
  const stage = await Stage.create({ host, background: 0xe6dabf })
  stage.root.addChild(new Main())
}
