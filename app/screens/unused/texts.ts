import { text } from "@/foundation"

export const texts = {
  viewingCost: text("payPerPost.content.viewingCost", "Viewing cost"),
  remember: text("payPerPost.content.remember", " Remember my choice"),
}
