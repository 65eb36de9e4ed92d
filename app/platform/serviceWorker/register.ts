import { reporting } from "@/platform/analytics"
import { storeLoadedFiles } from "./usedFiles"

let isRegistered = false

/**
 * Starts the service worker, which downloads the client's files. Call this when the first screen is
 * visible, because the downloads would slow it down.
 */
export const registerServiceWorker = async (): Promise<void> => {
  const workers = navigator.serviceWorker
  // There is no service worker during development.
  if (!workers || !import.meta.env.PROD || isRegistered) return
  isRegistered = true
  await storeLoadedFiles().catch(reporting("store the loaded files"))
  workers.addEventListener("controllerchange", storeLoadedFiles)
  await workers.register("/sw.js")
}
