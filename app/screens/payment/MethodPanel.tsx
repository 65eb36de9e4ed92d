import { type PropsWithChildren, useState } from "react"
import { View } from "react-native"
import { AnimatedView, Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { METHODS_HEIGHT } from "./content/MethodList"

/** Slides in when the user has chosen how to pay. Its title leads back to the list. */
export const MethodPanel = ({ isOpen, title, onBack, children }: MethodPanelProps) => {
  const [styles] = useStyles([blocks])
  // The panel stays after its first use, so that it can slide out.
  const [isDrawn, setDrawn] = useState(isOpen)
  if (isOpen && !isDrawn) setDrawn(true)
  if (!isDrawn) return null
  return (
    <View style={[styles.panel, styles.frame, isOpen && styles.openFrame]}>
      <AnimatedView
        animation={isOpen ? "slideInUpBig" : "slideOutDown"}
        duration={800}
        easing="ease"
        style={styles.panel}
      >
        <View style={styles.header}>
          <TouchableOpacity onPress={onBack} style={styles.back}>
            <Icon name="arrow-back-bold" size={18} color="$darkColor" />
            <Text style={styles.title}>{title}</Text>
          </TouchableOpacity>
        </View>
        {children}
      </AnimatedView>
    </View>
  )
}

type MethodPanelProps = PropsWithChildren<{ isOpen: boolean; title: string; onBack: () => void }>

const blocks = {
  // With an open keyboard, the panel gets the space that is left.
  panel: { flexShrink: 1, minHeight: 0 },
  // The panel comes from above, and must not slide over the amounts there.
  frame: { overflow: "hidden" },
  // At first as high as the list that it replaces, so that the sheet only grows.
  openFrame: { minHeight: METHODS_HEIGHT },
  header: { flexDirection: "row" },
  back: {
    flexDirection: "row",
    alignItems: "center",
    flexShrink: 1,
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 16,
  },
  title: { flexShrink: 1, color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
