import { EmptyMessage, Text } from "@/ui"

/** Stands for the tabs that are not built yet. */
export const UpcomingTab = () => (
  <EmptyMessage>
    <Text>This part of the client is being built.</Text>
  </EmptyMessage>
)
