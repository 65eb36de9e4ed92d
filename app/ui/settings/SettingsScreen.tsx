import type { ReactNode } from "react"
import { ScrollView, View } from "react-native"
import { type HeaderProps, Loader, Screen, TitleHeader } from "../components"
import { type StyleBlocks, useStyles } from "../theme"

/**
 * The layout of a settings screen: a header with a back arrow, the settings, and a fixed footer.
 */
export const SettingsScreen = ({
  title,
  testID,
  loading = false,
  isScrolling = true,
  backType = "ARROW",
  onBack,
  headerAction,
  banner,
  footer,
  children,
}: SettingsScreenProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Screen testID={testID}>
      <TitleHeader
        title={title}
        backType={backType}
        onBack={onBack}
        testID={testID && `${testID}_header`}
        titleTestID={testID && `${testID}_title`}
        rightComponent={headerAction}
      />
      {banner}
      {loading ? (
        <Loader />
      ) : !isScrolling ? (
        <View style={styles.list}>{children}</View>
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
  /** Also used for the header and the title, with "_header" and "_title" appended. */
  testID?: string
  /** Shows a spinner instead of the settings. The back arrow stays. */
  loading?: boolean
  /** `false` if the content is a list, which scrolls by itself. */
  isScrolling?: boolean
  backType?: HeaderProps["backType"]
  /** By default, the back arrow closes the screen. */
  onBack?: () => void
  /** A button at the right of the header. */
  headerAction?: ReactNode
  /** Stays below the header while the settings scroll. */
  banner?: ReactNode
  /** Stays at the bottom while the settings scroll. */
  footer?: ReactNode
  children?: ReactNode
}

const blocks = {
  content: { flexGrow: 1, paddingVertical: 8 },
  // Rows that slide in from above must not cover the header.
  list: { flex: 1, overflow: "hidden" },
} satisfies StyleBlocks
