import type { ReactNode } from "react"
import { ScrollView } from "react-native"
import { SCALE } from "@/foundation"
import { Header, Loader, Screen, Text } from "../components"
import { type StyleBlocks, useStyles } from "../theme"

/** The frame of a settings screen: a title with a way back, the settings, and a fixed footer. */
export const SettingsScreen = ({
  title,
  testID,
  loading = false,
  onBack,
  banner,
  footer,
  children,
}: SettingsScreenProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Screen testID={testID}>
      <Header
        backType="ARROW"
        onBack={onBack}
        placement="center"
        testID={testID && `${testID}_header`}
        centerComponent={
          <Text
            numberOfLines={2}
            role="heading"
            testID={testID && `${testID}_title`}
            style={styles.title}
          >
            {title}
          </Text>
        }
      />
      {banner}
      {loading ? (
        <Loader />
      ) : (
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {children}
        </ScrollView>
      )}
      {footer}
    </Screen>
  )
}

export type SettingsScreenProps = {
  title: string
  /** The header and the title get it too, followed by "_header" and "_title". */
  testID?: string
  /** Shows a spinner in place of the settings. The way back stays. */
  loading?: boolean
  /** Without it, the back arrow closes the screen. */
  onBack?: () => void
  /** Stays below the header while the settings scroll. */
  banner?: ReactNode
  /** Stays at the bottom while the settings scroll. */
  footer?: ReactNode
  children?: ReactNode
}

const blocks = {
  title: {
    color: "$toolbarColor",
    // Large letters grow only as long as a long word fits between the sides of the bar.
    fontSize: `min(${18 * SCALE}px, 6vw)`,
    fontWeight: "bold",
    textAlign: "center",
  },
  content: { flexGrow: 1, paddingVertical: 8 },
} satisfies StyleBlocks
