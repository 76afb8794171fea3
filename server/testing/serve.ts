/*
 * Starts a test server on the given state file, then sends its port to the parent process.
 */
import { startTestServer } from '.'

/** Started by `ownProcess.ts`. */
const [stateFile, port] = process.argv.slice(2)
const game = await startTestServer({ stateFile, tillKey: 'till' }, Number(port))
process.send!(game.port)
