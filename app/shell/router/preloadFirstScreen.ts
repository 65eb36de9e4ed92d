import { SharedStorage, STORAGE_KEY_AUTH } from "@/foundation"
import { preloadScreen } from "./loadScreen"
import { type Route, routes } from "./routes"

/**
 * Loads the code of the screen that follows the loading screen, while the client finds out whether
 * the user is signed in.
 */
export const preloadFirstScreen = async (): Promise<void> => {
  const token = await SharedStorage.getItem(STORAGE_KEY_AUTH)
  const { General, AuthGreeting } = routes as Record<string, Route>
  await preloadScreen((token ? General : AuthGreeting)!.screen!)
}
