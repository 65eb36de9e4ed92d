import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { Animatable, Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"

/** Slides in when the user has chosen how to pay. Its title leads back to the list. */
export const MethodPanel = ({ isOpen, title, onBack, children }: MethodPanelProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Animatable.View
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
    </Animatable.View>
  )
}

type MethodPanelProps = PropsWithChildren<{ isOpen: boolean; title: string; onBack: () => void }>

const blocks = {
  // With an open keyboard, the panel gets the space that is left.
  panel: { flexShrink: 1, minHeight: 0 },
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
