import { watchPresses } from "@/platform/inputs"
import { Navigation } from "@/platform/navigation"

/**
 * Calls the listener when the user begins something on the home screen or above it. A link or a
 * notification that still waits for its room must be forgotten then, or it would interrupt them.
 */
export const whenUserMovesOn = (forget: () => void): (() => void) =>
  watchPresses(async () => {
    const open = await Navigation.getRoutes()
    // Before the home screen has opened, presses belong to the sign-in.
    if (open.some(({ routeName }) => routeName === "General")) forget()
  })
