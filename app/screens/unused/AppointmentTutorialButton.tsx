/*
 * Shows a gradient card that opens the appointment tutorial and hides it again. One boolean holds
 * whether it is open, and the same toggle serves the press and the tutorial's own `onClose`, so
 * the tutorial is mounted only while it is open and starts afresh each time.
 */
import { useState } from "react"
import { SCALE } from "@/foundation"
import { AppointmentTutorial } from "@/screens/earnings"
import { Icon, LinearGradient, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { texts } from "./texts"

/** Opens the tutorial about paid appointments. */
export const AppointmentTutorialButton = () => {
  const [styles] = useStyles([blocks])
  const [isOpen, setOpen] = useState(false)
  const toggle = () => setOpen(!isOpen)
  return (
    <>
      <TouchableOpacity onPress={toggle}>
        <LinearGradient colors={["rgb(114,227,231)", "rgb(59,186,193)"]} style={styles.card}>
          <Icon name="transactions-history" size={46} color="#fff" />
          <Text style={styles.title}>{texts.appointmentTutorial()}</Text>
        </LinearGradient>
      </TouchableOpacity>
      {isOpen && <AppointmentTutorial onClose={toggle} />}
    </>
  )
}

/**
 * `minHeight` rather than a fixed height lets a long translated title wrap.
 */
const blocks = {
  card: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 70 * SCALE,
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderRadius: 12,
  },
  title: { flex: 1, color: "#fff", fontSize: "$largeFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
