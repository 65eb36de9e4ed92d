/*
 * Puts a title row with an arrow above content that can be collapsed. The open state lives here
 * and is handed to CollapseView, which reports a toggle back through setOpen; the same state turns
 * the arrow.
 */
import { type PropsWithChildren, useState } from "react"
import { View } from "react-native"
import { Icon } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { CollapseView } from "./CollapseView"
import { Text } from "./Text"

/** A collapsible section with a title. */
export const Accordion = ({ title, children }: AccordionProps) => {
  const [styles] = useStyles([blocks])
  // Starts open. A parent can neither read nor set this, and mounting the section anew opens it
  // again.
  const [isOpen, setOpen] = useState(true)
  return (
    <View style={styles.container}>
      <CollapseView
        isExpanded={isOpen}
        onToggle={setOpen}
        parentStyle={styles.header}
        parent={
          <>
            <Text style={styles.title}>{title}</Text>
            <Icon
              name="arrow-down"
              size={14}
              color="$neutralColor"
              containerStyle={[blocks.arrow, !isOpen && blocks.closedArrow]}
            />
          </>
        }
      >
        {children}
      </CollapseView>
    </View>
  )
}

export type AccordionProps = PropsWithChildren<{ title: string }>

/**
 * The transition stands in arrow, which applies in both states, so the quarter turn that
 * closedArrow adds is animated on closing and on opening alike.
 */
const blocks = {
  container: {
    flexGrow: 1,
    borderBottomWidth: 1,
    borderBottomColor: "$neutralLightestColor",
  },
  header: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 12,
    minHeight: 44,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  title: {
    flexShrink: 1,
    color: "$neutralColor",
    fontSize: 12,
    fontWeight: "600",
    textTransform: "uppercase",
  },
  arrow: { transitionProperty: "transform", transitionDuration: "300ms" },
  closedArrow: { transform: [{ perspective: 1000 }, { rotate: "-90deg" }] },
} satisfies StyleBlocks
