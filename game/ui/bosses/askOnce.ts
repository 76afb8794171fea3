import { quietly } from '../../../framework/net/loadingMask'

/** One question under way for each view, and one more after it if somebody has asked meanwhile. */
export function askOnce(ask: () => Promise<unknown>): () => void {
  let isAsking = false
  let again = false
  const run = async () => {
    if (isAsking) {
      again = true
      return
    }
    isAsking = true
    try {
      do {
        again = false
        await quietly(ask)
      } while (again)
    } finally {
      isAsking = false
    }
  }
  return () => void run()
}
