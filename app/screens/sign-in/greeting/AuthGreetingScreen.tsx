/*
 * Welcomes the user with an animated logo and leads to the sign-in, through a tutorial if a known
 * campaign brought them here. Two hooks supply what isn't known at the first render:
 * `useCampaignTutorial` looks up the tutorial after a short delay, and `useLogoEntrance` measures
 * the logo to find where its animation has to begin. The tutorial decides both the title of the
 * button and the screen it opens.
 */
import { useEffect, useLayoutEffect, useRef, useState } from "react"
import { useWindowDimensions, View } from "react-native"
import { AUTH_METHOD, CAMPAIGN, common, isPelno, isYulp, TabStorage } from "@/foundation"
import type { Frame } from "@/platform/animations"
import { Picture } from "@/platform/drawing"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { useIsConnected } from "@/platform/network"
import {
  AnimatedView,
  Button,
  FadeInView,
  Screen,
  type StyleBlocks,
  Text,
  TranslatedText,
  useStyles,
} from "@/ui"
import { Logo } from "../Logo"
import { ObstacleNotice } from "../ObstacleNotice"
import { findTutorial } from "./findTutorial"
import people from "./people.svg"
import { texts } from "./texts"

/**
 * The first screen for users without a session. Users with a session see it only while something
 * prevents them from entering, with an explanation.
 */
export const AuthGreetingScreen = () => {
  const [styles] = useStyles([blocks])
  const tutorial = useCampaignTutorial()
  const isConnected = useIsConnected()
  const { obstacle } = useRouteParameters("AuthGreeting")
  const logo = useLogoEntrance()
  const openNextScreen = () => {
    const parameters = { method: AUTH_METHOD }
    // The tutorial is given the route and the parameters to continue with, so both ways end at
    // "AuthMethod" with the same method.
    return tutorial && (isPelno || isYulp)
      ? Navigation.navigate("AuthTutorials", {
          tutorial,
          redirectRoute: "AuthMethod",
          redirectRouteParams: parameters,
        })
      : Navigation.navigate("AuthMethod", parameters)
  }
  // The obstacle from the route comes first. Without one, a lost connection is shown as "network".
  return (
    <Screen testID="auth_greetings_screen">
      {(obstacle || !isConnected) && <ObstacleNotice obstacle={obstacle ?? "network"} />}
      <View style={styles.middle}>
        <View style={styles.picture}>
          <FadeInView duration={1200} style={styles.people}>
            <Picture address={people} resizeMode="contain" style={styles.people} />
          </FadeInView>
          <AnimatedView ref={logo.view} animation={logo.entrance} duration={1200}>
            <Logo size={100} />
          </AnimatedView>
        </View>
        <AnimatedView animation="bounceIn" duration={1200}>
          <Text h1 testID="welcome_message" style={styles.headline}>
            <TranslatedText
              id="auth.greeting.headline"
              components={{ 0: <Text style={styles.name} /> }}
            />
          </Text>
        </AnimatedView>
      </View>
      <AnimatedView animation="fadeInUp" delay={500} duration={500} style={styles.footer}>
        <Button
          testID="sign_up_button"
          color="primary"
          title={tutorial ? common.next() : texts.buttonPhoneText()}
          onPress={openNextScreen}
          buttonStyle={blocks.button}
          titleStyle={blocks.buttonTitle}
        />
      </AnimatedView>
    </Screen>
  )
}

/** The campaign is part of the link that opened the client, which is stored a moment later. */
const useCampaignTutorial = (): string | undefined => {
  const [tutorial, setTutorial] = useState<string>()
  useEffect(() => {
    // Until the 300 ms have passed, the tutorial is undefined, and the button leads straight to
    // "AuthMethod".
    const timer = setTimeout(() => setTutorial(findTutorial(TabStorage.getItem(CAMPAIGN))), 300)
    return () => clearTimeout(timer)
  }, [])
  return tutorial
}

/**
 * The page shows the logo in its middle until the client has started. From there, the logo bounces to
 * its place.
 */
const useLogoEntrance = () => {
  const view = useRef<View>(null)
  const { height } = useWindowDimensions()
  // Undefined during the first render, so the logo is measured at its final place and not in the
  // middle of a movement.
  const [entrance, setEntrance] = useState<readonly Frame[]>()
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the screen opens
  useLayoutEffect(() => {
    // A layout effect runs before the browser paints, and so does the render it causes. With a
    // normal effect, the logo could flash at its final place first.
    const box = view.current?.getBoundingClientRect()
    // The distance from the middle of the logo to the middle of the window. With a height of 800
    // and a logo from 200 to 300, it is (800 - 200 - 300) / 2 = 150, so the logo starts 150 below
    // its place, at the middle of the window, 400.
    if (box) setEntrance(bounceFrom((height - box.top - box.bottom) / 2))
  }, [])
  return { view, entrance }
}

/**
 * Negative values are above the final place. The logo overshoots it by 25, falls 10 below, rises 5
 * above and comes to rest at 0, where the layout has put it.
 */
const bounceFrom = (translateY: number): readonly Frame[] => [
  { at: 0, translateY },
  { at: 0.6, translateY: -25 },
  { at: 0.75, translateY: 10 },
  { at: 0.9, translateY: -5 },
  { at: 1, translateY: 0 },
]

/**
 * `people` is positioned absolutely, so the logo lies over it in the centre. `picture` may shrink
 * on low screens, but its minimum height of 100 still leaves room for the logo, which has the same
 * size.
 */
const blocks = {
  middle: { flex: 1, alignItems: "center", justifyContent: "center", gap: 16, padding: 24 },
  picture: {
    flexShrink: 1,
    alignItems: "center",
    justifyContent: "center",
    width: "100%",
    maxWidth: 360,
    minHeight: 100,
    aspectRatio: 1,
  },
  people: { position: "absolute", width: "100%", height: "100%" },
  headline: { color: "$darkColor", textAlign: "center" },
  name: { color: "$primaryColor" },
  footer: { alignSelf: "center", width: "100%", maxWidth: 480, padding: 24, paddingTop: 8 },
  button: { minHeight: 50, paddingHorizontal: 4 },
  buttonTitle: { fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
