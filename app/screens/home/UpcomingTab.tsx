import { EmptyMessage, Text } from "@/ui"

/** Shown for the tabs that aren't built yet. */
export const UpcomingTab = () => (
  <EmptyMessage>
    <Text>This part of the client is being built.</Text>
  </EmptyMessage>
)
