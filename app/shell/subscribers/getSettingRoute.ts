import type { User } from "@/data/protocol"

/** The first screen for a user who has no name yet. */
export const initialRouteName = "SettingsViewerProfile"

/** Returns the screen to open after signing in. */
export const getSettingRoute = async (viewer: Pick<User, "name">) =>
  viewer.name ? "General" : initialRouteName
