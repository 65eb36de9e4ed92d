import { type ReactNode, useEffect, useRef, useState } from "react"
import { ScrollView, View } from "react-native"
import { useKeyboard } from "@/data/hooks"
import { useIsConnected } from "@/platform/network"
import { Screen, type StyleBlocks, useStyles } from "@/ui"
import { NetworkNotice } from "./NetworkNotice"
import { isOutOfReach } from "./refusal"

/** The frame of the steps of signing in: what they ask for, and at the bottom the way on. */
export const SignInScreen = ({ testID, failure, footer, children }: SignInScreenProps) => {
  const [styles] = useStyles([blocks])
  const isConnected = useIsConnected()
  const [isUnanswered, setUnanswered] = useState(false)
  useEffect(() => setUnanswered(isOutOfReach(failure)), [failure])
  // Once the network is back, another attempt may succeed.
  useEffect(() => {
    if (isConnected) setUnanswered(false)
  }, [isConnected])
  const scroll = useRef<ScrollView>(null)
  // The way on must not stay below the keyboard.
  useKeyboard({ keyboardDidShown: () => scroll.current?.scrollToEnd() })
  return (
    <Screen testID={testID}>
      {(!isConnected || isUnanswered) && <NetworkNotice />}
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
  /** How the last request ended. Where the service is out of reach, the screen says so. */
  failure?: unknown
  footer?: ReactNode
  children: ReactNode
}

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
