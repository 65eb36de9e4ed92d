import { inTurn, Storage } from "@/platform/storage"
import { SHOW_ONBOARDING } from "../constants/constants"

/**
 * The name of the tutorial that a new person is still to see. Several places ask for it, only the
 * first one gets it.
 */
export const takePendingTutorial = (): Promise<string | undefined> =>
  inTurn(SHOW_ONBOARDING, async () => {
    const name = await Storage.getItem(SHOW_ONBOARDING)
    if (name) await Storage.removeItem(SHOW_ONBOARDING)
    return name
  })
