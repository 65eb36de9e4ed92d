/*
 * Shows a fixed message under a header whose centre names the current route.
 */
import { useEffect, useState } from "react"
import { Navigation } from "@/platform/navigation"
import { EmptyMessage, Header, Screen, Text } from "@/ui"

/** Shown for the screens that aren't built yet. */
export const PlaceholderScreen = () => {
  const [name, setName] = useState("")
  useEffect(() => {
    // The route arrives asynchronously, so the title is blank at first and stays blank without a
    // route.
    Navigation.getCurrentRoute().then((route) => setName(route?.routeName ?? ""))
  }, [])
  return (
    <Screen testID="placeholder_screen">
      <Header backType="ARROW" centerComponent={<Text>{name}</Text>} />
      <EmptyMessage>
        <Text>This part of the client is being built.</Text>
      </EmptyMessage>
    </Screen>
  )
}
