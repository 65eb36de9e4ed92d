import type { RouteName } from "@/platform/navigation"
import { preloadScreen } from "./loadScreen"
import { routes } from "./routes"

/** Loads the code of a screen before the screen opens. */
export const preloadRoute = async (name: RouteName): Promise<void> => {
  const load = routes[name]?.screen
  if (load) await preloadScreen(load)
}
