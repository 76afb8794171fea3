import { resources } from '../../../engine/resource/resourceManager'
import { UI } from '../../../framework/ui/ui'
import { Gender, plainFaces } from '../../shared/avatar'
import { AvatarScene } from './avatarScene'
import { BornScene } from './bornScene'

const newcomer = () => ({
  initialize: true,
  grade: 1,
  male: [...plainFaces[Gender.male]],
  female: [...plainFaces[Gender.female]],
  changeMode: false,
  group: 0,
})

/**
 * Makes a role: its face, unless it has one, then its past. Settles once the server knows both; whoever is taken away in the
 * middle goes on at the next login.
 */
export function show(initRole: number): Promise<void> {
  return new Promise((done) => {
    const askForPast = () => {
      const questions = new BornScene()
      questions.exit(() => {
        for (const group of ['choice', 'create', 'choice1']) resources.destroy(group)
        if (questions.isDone) done()
      })
      UI.runScene(questions)
    }
    if (initRole !== 0) return askForPast()
    const editor = new AvatarScene(newcomer())
    editor.exit(() => {
      if (editor.isCreated) askForPast()
    })
    UI.runScene(editor)
  })
}
