import { type ReactNode, useEffect, useRef, useState } from "react"
import { ScrollView, View } from "react-native"
import { useKeyboard, useLatest } from "@/data/hooks"
import { findObstacle, type Obstacle } from "@/data/services"
import { useIsConnected } from "@/platform/network"
import { Screen, type StyleBlocks, useStyles } from "@/ui"
import { ObstacleNotice } from "./ObstacleNotice"

/** The frame of the steps of signing in: what they ask for, and at the bottom the way on. */
export const SignInScreen = ({
  testID,
  failure,
  retry,
  header,
  footer,
  children,
}: SignInScreenProps) => {
  const [styles] = useStyles([blocks])
  const isConnected = useIsConnected()
  const [obstacle, setObstacle] = useState<Obstacle>()
  useEffect(() => setObstacle(findObstacle(failure)), [failure])
  // Once the network is back, another attempt may succeed.
  useEffect(() => {
    if (isConnected) setObstacle((known) => (known === "storage" ? known : undefined))
  }, [isConnected])
  const latestRetry = useLatest(retry)
  useEffect(() => {
    // After a failure of the network or the service, the request may have had an effect.
    const isRepeatable = ["storage", "foreignNetwork"].includes(findObstacle(failure) ?? "")
    if (!isRepeatable) return
    const timer = setTimeout(() => latestRetry.current?.(), BETWEEN_ATTEMPTS)
    return () => clearTimeout(timer)
  }, [failure, latestRetry])
  const scroll = useRef<ScrollView>(null)
  // The way on must not stay below the keyboard.
  useKeyboard({ keyboardDidShown: () => scroll.current?.scrollToEnd() })
  return (
    <Screen testID={testID}>
      {header}
      {(obstacle || !isConnected) && <ObstacleNotice obstacle={obstacle ?? "network"} />}
      <ScrollView
        ref={scroll}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.scroll}
      >
        <View style={styles.content}>{children}</View>
        {footer && <View style={styles.footer}>{footer}</View>}
      </ScrollView>
    </Screen>
  )
}

export type SignInScreenProps = {
  testID?: string
  /** How the last attempt to go on ended. When something is in the way, the screen says what. */
  failure?: unknown
  /** Repeated until it succeeds while the device can't save, or a network wants a sign-in. */
  retry?: () => unknown
  header?: ReactNode
  footer?: ReactNode
  children: ReactNode
}

const BETWEEN_ATTEMPTS = 5000

const blocks = {
  scroll: {
    flexGrow: 1,
    alignSelf: "center",
    width: "100%",
    maxWidth: 480,
    paddingVertical: 24,
    paddingHorizontal: 24,
  },
  content: { flexGrow: 1 },
  footer: { paddingTop: 24 },
} satisfies StyleBlocks
