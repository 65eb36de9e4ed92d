/*
 * Keeps a horizontal scroll view and the selected tab in step, in both directions. A selection
 * from outside scrolls to its page, and a swipe reports the page it reaches. The ref `reached`
 * holds the page that both sides agree on, so neither answers the other's change.
 */
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react"
import { ScrollView, View } from "react-native"
import { type StyleBlocks, useStyles } from "@/ui"
import { useColumnWidth } from "@/ui/hooks"
import type { Tab, TabKey } from "./tabs"

/**
 * The contents of the tabs side by side, to swipe through. A tab is rendered when it is first
 * selected, and then stays mounted.
 */
export const Scenes = ({ tabs, selected, onSelect, renderScene }: ScenesProps) => {
  const [styles] = useStyles([blocks])
  const width = useColumnWidth()
  const [built, setBuilt] = useState([selected])
  // Setting state while rendering makes React render again at once, before the children. The check
  // ends the loop, because the key is then included.
  if (!built.includes(selected)) setBuilt([...built, selected])

  const scroll = useRef<ScrollView>(null)
  const index = tabs.findIndex(({ key }) => key === selected)
  const reached = useRef(0)
  useLayoutEffect(() => {
    // The user is swiping to this tab, so don't scroll.
    if (index === reached.current) return
    // Must come before scrolling, so that the resulting scroll event finds its page already
    // reached. An animation would pass the pages in between and select them.
    reached.current = index
    scroll.current?.scrollTo({ x: index * width, animated: false })
  }, [index, width])
  return (
    <ScrollView
      ref={scroll}
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        // With a width of 400, an offset of 190 gives page 0 and one of 210 gives page 1.
        // Positions beyond either end have no tab and are ignored.
        const next = Math.round(nativeEvent.contentOffset.x / width)
        if (next === reached.current || !tabs[next]) return
        reached.current = next
        onSelect(tabs[next].key)
      }}
      style={styles.scenes}
    >
      {tabs.map(({ key }) => (
        <Scene key={key} width={width} isShown={key === selected}>
          {built.includes(key) && renderScene(key)}
        </Scene>
      ))}
    </ScrollView>
  )
}

export type ScenesProps = {
  tabs: readonly Tab[]
  selected: TabKey
  onSelect: (key: TabKey) => void
  renderScene: (key: TabKey) => ReactNode
}

type SceneProps = { width: number; isShown: boolean; children: ReactNode }

const Scene = ({ width, isShown, children }: SceneProps) => {
  const [styles] = useStyles([blocks])
  const view = useRef<View>(null)
  useEffect(() => {
    // Keyboards and screen readers must not reach the hidden tabs.
    const element = view.current as unknown as Element | null
    element?.toggleAttribute("inert", !isShown)
  }, [isShown])
  return (
    <View ref={view} role="tabpanel" style={[styles.scene, { width }]}>
      {children}
    </View>
  )
}

const blocks = {
  scenes: { flex: 1 },
  scene: { flex: 1 },
} satisfies StyleBlocks
