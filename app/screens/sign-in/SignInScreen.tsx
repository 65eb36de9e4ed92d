import { type ReactNode, useEffect, useRef, useState } from "react"
import { ScrollView, View } from "react-native"
import { findObstacle, type Obstacle } from "@/data/services"
import { isRefusal } from "@/platform/http"
import { useIsConnected } from "@/platform/network"
import { Screen, type StyleBlocks, useStyles } from "@/ui"
import { useKeyboard, useLatest } from "@/ui/hooks"
import { ObstacleNotice } from "./ObstacleNotice"

/** The layout of the sign-in screens, with the button to continue at the bottom. */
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
  useEffect(() => {
    // The user has already read why the service refuses the request.
    setObstacle(isRefusal(failure) ? undefined : findObstacle(failure))
  }, [failure])
  // The network is available again, so another attempt may succeed.
  useEffect(() => {
    if (isConnected) setObstacle((current) => (current === "storage" ? current : undefined))
  }, [isConnected])
  const latestRetry = useLatest(retry)
  useEffect(() => {
    // Don't repeat the request after other errors of the network or the server, which may have
    // processed it.
    const isRepeatable = ["storage", "foreignNetwork"].includes(findObstacle(failure) ?? "")
    if (!isRepeatable) return
    const timer = setTimeout(() => latestRetry.current?.(), BETWEEN_ATTEMPTS)
    return () => clearTimeout(timer)
  }, [failure, latestRetry])
  // Only the user can send the request again, so don't say that anything is waiting.
  const hasFailed = isConnected && obstacle === "network"
  const scroll = useRef<ScrollView>(null)
  // The keyboard must not cover the button to continue.
  useKeyboard({ keyboardDidShown: () => scroll.current?.scrollToEnd() })
  return (
    <Screen testID={testID}>
      {header}
      {(obstacle || !isConnected) && (
        <ObstacleNotice obstacle={hasFailed ? "failure" : (obstacle ?? "network")} />
      )}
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
  /** The error of the last request. The screen explains problems of the network or the storage. */
  failure?: unknown
  /**
   * Called again until it succeeds, while the device can't save or the network requires a login.
   */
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
