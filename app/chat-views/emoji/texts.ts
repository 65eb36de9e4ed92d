/*
 * Names the tabs of the picker. The entries are functions, which the picker calls while it draws,
 * so `tabs` can refer to them beforehand.
 */
import { text } from "@/foundation"

export const texts = {
  recent: text("emoji.recent", "Recently used"),
  smileys: text("emoji.smileys", "Smileys and people"),
  animals: text("emoji.animals", "Animals and nature"),
  food: text("emoji.food", "Food and drink"),
  travel: text("emoji.travel", "Travel and places"),
  activities: text("emoji.activities", "Activities"),
  symbols: text("emoji.symbols", "Symbols"),
  objects: text("emoji.objects", "Objects"),
  flags: text("emoji.flags", "Flags"),
}
